/*
 * Steps the flows that have to go on while scenes change. The constructor registers a callback for
 * every frame, which advances the battle's end, the rental units and the support codes before the
 * base class takes its turn. Apart from that, it tells when the player must return to the title,
 * and can cover the running scene against touches.
 */
#include "game/flow/SceneManager.h"

#include "engine/dispatch/Queue.h"
#include "engine/scene/Director.h"
#include "engine/scene/Layer.h"
#include "game/Openers.h"
#include "game/base/StringResource.h"
#include "game/ui/ZOrder.h"
#include "game/ui/dialogs/CommonDialog.h"
#include "game/ui/swallowTouches.h"
#include "game/userdata/clock/Time.h"

namespace korvan {

using namespace engine;

namespace {
constexpr int TOUCH_ABSORB_TAG = std::numeric_limits<int>::max();
}

SceneManager* SceneManager::getInstance()
{
    // Never deleted, so the frame callback that captures `this` stays valid.
    static SceneManager* instance = new SceneManager;
    return instance;
}

SceneManager::SceneManager()
{
    agenda.everyFrame("gameloop", [this](float seconds) { gameloop(seconds); });
}

void SceneManager::startBattleEnd(std::shared_ptr<SceneParams> params)
{
    road.start(std::move(params));
}

void SceneManager::gameloop(float seconds)
{
    road.update();
    updateRentalUnit();
    updateExecCsCode();
    waitRentalUnitData();
    Manager::gameloop(seconds);
}

void SceneManager::reset()
{
    road.reset();
    forceReboot = false;
    dropOneLineMessages();
    setUserNameCheckCallback(nullptr);
    Manager::reset();
}

bool SceneManager::isDayToDay(bool showsDialog)
{
    // A forced reboot counts as a changed day until reset() clears it.
    if (!Time::getInstance()->shouldReboot() && !forceReboot)
        return false;

    if (showsDialog) {
        // Queued rather than called, so that the scene isn't replaced while the dialog's own
        // callback still runs.
        auto returnAfterFrame = [] { mainQueue().async([] { openers::returnToTitle(); }); };
        CommonDialog::createNotice(nullptr, tableText("dialog_date_is_changed"), returnAfterFrame)->show();
    }
    return true;
}

void SceneManager::createTouchAbsorbLayer()
{
    if (!runningScene())
        return;

    // One removal undoes any number of these calls.
    removeTouchAbsorbLayer();
    auto layer = Layer::create();
    swallowTouches(layer);
    runningScene()->addChild(layer, ZOrder::TOP, TOUCH_ABSORB_TAG);
}

void SceneManager::removeTouchAbsorbLayer()
{
    if (runningScene())
        runningScene()->removeChildByTag(TOUCH_ABSORB_TAG);
}

}
