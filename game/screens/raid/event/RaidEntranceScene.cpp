/*
 * Passes the player on to one raid or to the map, and names the files for either way.
 * chooseEvent() decides by the last visited raid, the lessons and the schedules; an empty answer
 * means the map. It is asked while the content files are collected, and again once the transition
 * has ended and the next screen takes over. The files to fetch ahead do not depend on it: they
 * span the raids that can be played, with their battles, shop, incubators and stories.
 */
#include "game/screens/raid/RaidEntranceScene.h"

#include "game/app/openScreen.h"
#include "game/assets/BikeAssetFeature.h"
#include "game/battle/scene/BikeScene.h"
#include "game/master/raids/RaidEventMaster.h"
#include "game/master/raids/RaidIdeaMaster.h"
#include "game/master/raids/RaidSpotMaster.h"
#include "game/master/raids/story/RaidStoryChapterMaster.h"
#include "game/master/row/Relations.h"
#include "game/screens/home/HomeScene.h"
#include "game/screens/raid/RaidEventScene.h"
#include "game/screens/raid/RaidIdeaAreaController.h"
#include "game/screens/raid/RaidResultScene.h"
#include "game/screens/raid/battles/RaidBattleListLayer.h"
#include "game/screens/raid/idea/RaidIdeaScene.h"
#include "game/screens/raid/incubator/RaidIncubatorLayer.h"
#include "game/screens/raid/shop/RaidShopLayer.h"
#include "game/screens/raid/story/RaidStoryScene.h"
#include "game/screens/story/NovelLayer.h"
#include "game/userdata/clock/Schedule.h"
#include "game/userdata/raids/RaidDataObject.h"
#include "game/userdata/settings/UserSettings.h"

namespace korvan {

namespace {

// The raid that the player visited last; or "", when the way leads by the map: at the first visit, while there is
// something to learn, when that raid has left the tables, and when it is over while another one can be entered. That
// one's list has the rewards of both.
std::string chooseEvent()
{
    // Either lesson leaves `last` empty, so the stored raid does not count as long as one of them
    // should start.
    const bool hasLesson =
        RaidIdeaAreaController::shouldStartTutorialEmpress() || RaidIdeaAreaController::shouldStartTutorialStory();
    const std::string last = hasLesson ? "" : UserSettings::getLastAccessedRaidEvent();
    const auto event = getNamed<RaidEventMaster>(last);
    // Say the last raid has closed: while hasArea() is false it is still chosen, but once
    // hasArea() is true the answer is the map.
    const bool isWorthAVisit =
        event && (Schedule::canPlay(event->getScheduleId()) || !RaidIdeaAreaController::hasArea());
    return isWorthAVisit ? last : "";
}

// Those that begin by themselves in all raids: on their map, and between the chapters of their story.
void addStories(AssetNames& files)
{
    if (const auto map = RaidIdeaMaster::get(""))
        NovelLayer::getRequiredContentAssets(files, map->getNovelId());
    for (const char* lesson : { RaidDataObject::TutorialNovelIdEmpress, RaidDataObject::TutorialNovelIdStory })
        NovelLayer::getRequiredContentAssets(files, lesson);
    for (const auto& chapter : RaidStoryChapterMaster::getAll()) {
        // Chapters outside their schedule are passed over, so nothing is fetched for a story that
        // cannot be played now.
        if (!Schedule::canPlay(chapter->getScheduleMasterId()))
            continue;
        NovelLayer::getRequiredContentAssets(files, chapter->getChapterNovelMasterId());
        NovelLayer::getRequiredContentAssets(files, chapter->getLevelNovelMasterId());
    }
}

// And those of one raid.
void addStoriesOf(AssetNames& files, const RaidEventMaster& event)
{
    NovelLayer::getRequiredContentAssets(files, event.getNovelId());
    for (const std::string& id : event.getSpotMasterIdList()) {
        if (const auto spot = RaidSpotMaster::get(id))
            NovelLayer::getRequiredContentAssets(files, spot->getNovelId());
    }
}

}

void RaidEntranceScene::getRequiredAssets(AssetNames& files)
{
    // Both screens are named, whichever of them the player will see; only the content below is for
    // the chosen raid alone.
    RaidIdeaScene::getRequiredAssets(files);
    RaidEventScene::getRequiredAssets(files);
}

void RaidEntranceScene::getRequiredContentAssets(AssetNames& files)
{
    if (!chooseEvent().empty())
        RaidEventScene::getRequiredContentAssets(files, chooseEvent());
}

void RaidEntranceScene::addFilesToFetchAhead(AssetNames& files)
{
    addFilesOf<RaidEntranceScene, RaidStoryScene, RaidBattleListLayer, RaidShopLayer, RaidIncubatorLayer,
        RaidResultScene>(files);
    BikeAssetFeature ride;
    ride.enableFeature(BikeAssetFeature::RAID);
    BikeScene::getRequiredContentAssets(files, ride);
    RaidBattleListLayer::getRequiredContentsAssets(files);
    RaidShopLayer::getRequiredContentsAssets(files);
    for (const auto& event : RaidEventMaster::getAll()) {
        // Closed raids are skipped here although chooseEvent() may still pick one;
        // getRequiredContentAssets() names the files of that one.
        if (!Schedule::canPlay(event->getScheduleId()))
            continue;
        RaidEventScene::getRequiredContentAssets(files, event->getID());
        RaidIncubatorLayer::getRequiredContentsAssets(files, event);
        addStoriesOf(files, *event);
    }
    addStories(files);
}

bool RaidEntranceScene::init(const AssetToken& granted)
{
    if (!SceneBase::init(granted))
        return false;
    // This scene only hands over to the next one, so there is nothing here for the back key to
    // leave.
    setIsAndroidBackKeyEnabled(false);
    RaidIdeaAreaController::get()->updateIdeaAreaMap();
    return true;
}

void RaidEntranceScene::onEnterTransitionDidFinish()
{
    SceneBase::onEnterTransitionDidFinish();
    const std::string eventId = chooseEvent();
    if (eventId.empty())
        return RaidIdeaScene::open(token);
    // HOME has the cards dealt with animation, and makes the back key lead home. When the raid's
    // screen cannot be built, create() gives null and the player is sent home instead of being
    // left in this scene.
    const auto scene = RaidEventScene::create(token, eventId, RaidEventScene::PreviousScene::HOME);
    if (scene)
        engine::Director::getInstance().replaceScene(scene);
    else
        HomeScene::returnToHome();
}

}
