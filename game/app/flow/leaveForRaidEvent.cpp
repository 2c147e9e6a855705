/*
 * Opens the raid event that was visited last, or returns home if its scene cannot be made;
 * `onLeft` runs after either.
 */
#include "game/app/flow/leaveForRaidEvent.h"

#include "engine/scene/Director.h"
#include "game/Openers.h"
#include "game/app/SceneBase.h"
#include "game/app/openScreen.h"
#include "game/base/callIfSet.h"
#include "game/userdata/settings/UserSettings.h"

namespace korvan {

void leaveForRaidEvent(std::function<void()> onLeft)
{
    // The id is read once and copied into the callback, so the files and the scene belong to the
    // same event.
    const std::string eventId = UserSettings::getLastAccessedRaidEvent();
    AssetNames files;
    openers::raidEventSceneAfterBattle.addAssets(files, eventId);
    openScreen(files, [=](const AssetToken& token) {
        if (const auto scene = openers::raidEventSceneAfterBattle.create(token, eventId))
            engine::Director::getInstance().replaceScene(scene);
        else
            openers::returnToHome();
        callIfSet(onLeft);
    });
}

}
