#include "tests/support/HubScreen.h"

#include "game/app/SceneBase.h"
#include "game/assets/AssetFileUtils.h"
#include "game/screens/home/hub/scenery/HomeBackgroundLayer.h"
#include "game/screens/home/hub/scenery/HomeCloudLayer.h"
#include "game/ui/ScreenResolution.h"
#include "game/ui/header/HeaderNode.h"
#include "game/userdata/UserData.h"
#include "game/userdata/clock/Time.h"
#include "tests/support/GameCalls.h"
#include "tests/support/Masters.h"

#include <fmt/format.h>

namespace support {

using namespace korvan;

HubScreen::HubScreen(engine::Size display)
    : OnlineScreen(display)
{
    call("user_data");
    Time::getInstance()->notifyUpdate();
    Time::getInstance()->updateRebootTime();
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

long HubScreen::now()
{
    return Time::getInstance()->getCurrentTime(true);
}

// With the files that the parts name and no others, so that a forgotten one shows.
void HubScreen::build()
{
    const auto contents = HomeLayer::getArgumentsAtTime(now());
    AssetNames files;
    for (auto add : { HeaderNode::getRequiredAssets, HomeLayer::getRequiredAssets, HomeCloudLayer::getRequiredAssets,
             HomeCloudLayer::getRequiredContentAssets, HomeBackgroundLayer::getRequiredAssets,
             HomeBackgroundLayer::getRequiredContentAssets })
        add(files);
    HomeLayer::getRequiredContentsAssets(files);
    HomeLayer::getRequiredContentsAssets(files, contents);
    AssetToken granted;
    AssetFileUtils::prepareAssets(files, [&](AssetToken given) { granted = given; });

    auto home = HomeLayer::create(granted, contents);
    home->setPositionX(ScreenResolution::getOffsetXForSuperWideScreen());
    auto header = HeaderNode::create(granted);
    header->setCurrencyMode(HeaderNode::USER_INFO);
    header->setBackVisibility(false);
    header->setHomeVisibility(false);
    header->setNeedShowUserInfoStatus(true);
    header->setAndVisibleMonthlyTicketPosition(home->getPosition() + home->getMonthlyTicketPosition());

    auto scene = SceneBase::create();
    scene->addChild(HomeBackgroundLayer::create(granted));
    scene->addChild(HomeCloudLayer::create(granted));
    scene->addChild(home);
    scene->addChild(header);
    open(scene);
    header->showLatestInfo();
    home->setEnable(true);
    layer = home;
    board = home->getChildren().front();
}

void HubScreen::enter()
{
    build();
    settle();
}

void HubScreen::leave()
{
    layer = nullptr;
    board = nullptr;
    open(SceneBase::create());
}

void HubScreen::push(int tag)
{
    EXPECT_TRUE(waitUntil([this] { return layer->canTouchButton() || !layer->getEnable(); }));
    tap(node(tag));
    wait(1.1f);
}

}
