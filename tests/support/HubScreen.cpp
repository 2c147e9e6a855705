#include "tests/support/HubScreen.h"

#include "game/app/SceneBase.h"
#include "game/assets/AssetFileUtils.h"
#include "game/screens/home/HomeScene.h"
#include "game/userdata/UserData.h"
#include "game/userdata/clock/Time.h"
#include "game/userdata/settings/UserSettings.h"
#include "tests/support/GameCalls.h"
#include "tests/support/Masters.h"

#include <fmt/format.h>

namespace support {

using namespace korvan;

namespace {

// So that a file which a part forgets to name shows in the log.
AssetToken grantOnly(const AssetNames& files)
{
    AssetToken granted;
    AssetFileUtils::prepareAssets(files, [&](AssetToken given) { granted = given; });
    return granted;
}

}

HubScreen::HubScreen(engine::Size display)
    : OnlineScreen(display)
{
    call("user_data");
    Time::getInstance()->notifyUpdate();
    Time::getInstance()->updateRebootTime();
    settle();
}

void HubScreen::setTutorialStep(int step)
{
    Masters::put("tutorial_content", R"([{ "id": "90", "type": "quest" }, { "id": "91", "type": "deck" },
        { "id": "92", "type": "gacha" }, { "id": "93", "type": "supporter" }, { "id": "94", "type": "special_quest" },
        { "id": "95", "type": "friend" }])");
    Masters::put("tutorial_sequence", R"([{ "id": "1", "contents": [{ "content_id": "90" }, { "content_id": "91" },
        { "content_id": "92" }, { "content_id": "93" }, { "content_id": "94" }, { "content_id": "95" }] }])");
    UserData::getInstance()->setTutorialProgress(step);
}

void HubScreen::clearQuests(std::initializer_list<const char*> ids)
{
    for (const char* id : ids)
        device.update("quest_book", fmt::format(R"([{{ "a": "cleared", "b": "{}" }}])", id));
}

void HubScreen::unlockEverything()
{
    clearQuests({ UserData::UNIT_PROFILE_UNLOCK_QUEST_ID, "10201", UserData::MAIN_SCENARIO_CHAPTER_1_LAST_QUEST_ID,
        UserData::MAIN_SCENARIO_CHAPTER_2_LAST_QUEST_ID, UserData::MULTIPLAY_TUTORIAL_QUEST_ID });
}

void HubScreen::releaseStories(std::initializer_list<const char*> ids)
{
    for (const char* id : ids)
        UserSettings::setUnitNovelReleaseStatus(id, UnitNovelReleaseStatusType::ANNOUNCED);
}

long HubScreen::now()
{
    return Time::getInstance()->getCurrentTime(true);
}

void HubScreen::enter()
{
    const auto contents = HomeLayer::getArgumentsAtTime(now());
    AssetNames files;
    HomeLayer::getRequiredAssets(files);
    HomeLayer::getRequiredContentsAssets(files);
    HomeLayer::getRequiredContentsAssets(files, contents);

    auto scene = SceneBase::create();
    auto home = HomeLayer::create(grantOnly(files), contents);
    scene->addChild(home);
    open(scene);
    home->setEnable(true);
    take(home);
    step();
}

void HubScreen::enterWholeHome()
{
    const auto contents = HomeScene::getArgumentsAtTime(now());
    auto scene = HomeScene::create(grantOnly(HomeScene::getAllAssets(contents)), contents);
    scene->setOutOfControlStateStart(true);
    open(scene);
    scene->stateCleanUp();
    take(scene->getHomeLayer());
}

void HubScreen::take(HomeLayer* shown)
{
    layer = shown;
    board = shown->getChildren().front();
}

void HubScreen::leave()
{
    layer = nullptr;
    board = nullptr;
    open(SceneBase::create());
}

void HubScreen::push(int tag)
{
    // A poll for the raid's badge would lock the buttons under the finger.
    UserSettings::setRaidBadgeUpdatedAt(now());
    EXPECT_TRUE(waitUntil([this] { return layer->canTouchButton() || !layer->getEnable(); }));
    tap(node(tag));
    wait(1.1f);
}

}
