#include "game/screens/raid/RaidEntranceScene.h"

#include "game/screens/home/HomeScene.h"
#include "game/screens/raid/RaidEventScene.h"
#include "game/screens/raid/RaidIdeaAreaController.h"

namespace korvan {

namespace {

// The first visit, and that of a lesson, leads to the first raid.
std::string chooseEvent()
{
    const std::string last = UserSettings::getLastAccessedRaidEvent();
    return last.empty() || RaidIdeaAreaController::shouldStartTutorialEmpress()
        ? RaidIdeaAreaController::getEventMasterId(RaidIdeaAreaController::AREA_1)
        : last;
}

}

void RaidEntranceScene::getRequiredAssets(AssetNames& files)
{
    RaidEventScene::getRequiredAssets(files);
}

void RaidEntranceScene::getRequiredContentAssets(AssetNames& files)
{
    RaidEventScene::getRequiredContentAssets(files, chooseEvent());
}

bool RaidEntranceScene::init(const AssetToken& granted)
{
    if (!SceneBase::init())
        return false;
    token = granted;
    setIsAndroidBackKeyEnabled(false);
    RaidIdeaAreaController::get()->updateIdeaAreaMap();
    return true;
}

void RaidEntranceScene::onEnterTransitionDidFinish()
{
    SceneBase::onEnterTransitionDidFinish();
    const auto scene = RaidEventScene::create(token, chooseEvent(), RaidEventScene::PreviousScene::HOME);
    if (scene)
        engine::Director::getInstance().replaceScene(scene);
    else
        HomeScene::returnToHome();
}

}
