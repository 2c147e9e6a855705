/*
 * Runs the game loop every frame and tells whether the player has to go back to the title.
 */
#include "game/app/SceneManager.h"

#include "engine/dispatch/Queue.h"
#include "game/Openers.h"
#include "game/base/StringResource.h"
#include "game/ui/dialogs/CommonDialog.h"
#include "game/userdata/clock/Time.h"

namespace korvan {

SceneManager* SceneManager::getInstance()
{
    static SceneManager* instance = new SceneManager;
    return instance;
}

SceneManager::SceneManager()
{
    agenda.everyFrame("gameloop", [this](float seconds) { gameloop(seconds); });
}

bool SceneManager::isDayToDay(bool showsDialog)
{
    // Asking doesn't clear forceReboot, so the answer stays true until setForceReboot(false).
    if (!Time::getInstance()->shouldReboot() && !forceReboot)
        return false;

    if (showsDialog) {
        auto dialog = CommonDialog::create(nullptr, tableText("dialog_date_is_changed"));
        dialog->setCancelable(false);
        // Queued, so that the scene changes after the dialog's own callback has returned.
        dialog->setOkCallback([] { engine::mainQueue().async([] { openers::returnToTitle(); }); });
        dialog->show();
    }
    return true;
}

}
