/*
 * Opens the raid event whose id the settings hold, or the home if its scene can't be created, and
 * then calls back in either case.
 */
#include "game/flow/leaveForRaidEvent.h"

#include "engine/scene/Director.h"
#include "game/app/openScreen.h"
#include "game/base/callIfSet.h"
#include "game/screens/home/HomeScene.h"
#include "game/screens/raid/RaidEventScene.h"
#include "game/userdata/settings/UserSettings.h"

namespace korvan {

void leaveForRaidEvent(std::function<void()> onLeft)
{
    // Read once, so that the files and the scene belong to the same event.
    const std::string eventId = UserSettings::getLastAccessedRaidEvent();
    openScreen(filesOf<RaidEventScene>(eventId), [=](const AssetToken& token) {
        if (const auto scene = RaidEventScene::create(token, eventId, RaidEventScene::PreviousScene::BATTLE))
            engine::Director::getInstance().replaceScene(scene);
        else
            HomeScene::returnToHome();
        callIfSet(onLeft);
    });
}

}
