/*
 * Plays whole battle scenes and works their pause menu as a player would, by tapping texts and
 * nodes. HudInTheScene rides a solo quest on two display sizes, into fever and through the menu's
 * dialogs. RescueCall starts a raid in a hosted room, pauses it with pauseARaid and then drives
 * the rescue dialog, checking the notices, the requests that reached the test's server and the
 * user's stored settings.
 */
#include "tests/support/BattleScreen.h"

#include "desktop/pilot/readStory.h"
#include "desktop/pilot/shortcuts.h"
#include "game/assets/AutoAsset.h"
#include "game/battle/hud/BikeHudLayer.h"
#include "game/battle/ride/BikeActionController.h"
#include "game/battle/rules/QuestStart.h"
#include "game/master/raids/bosses/RaidEnemyMaster.h"
#include "game/net/GameServerRequest.h"
#include "game/screens/raid/RaidRescueDialog.h"
#include "game/ui/layers/LoadingLayer.h"
#include "game/ui/tutorial/TutorialLayer.h"
#include "game/userdata/UserData.h"
#include "game/userdata/settings/UserSettings.h"
#include "tests/support/SharedRoom.h"
#include "tests/support/putRaid.h"

using namespace engine;
using namespace korvan;

namespace {

enum Tag { FRIEND_SWITCH = 9, ALL_SWITCH = 13 };

class HudInTheScene : public testing::TestWithParam<Size>, public support::BattleScreen {
protected:
    HudInTheScene()
        : BattleScreen(GetParam())
    {
    }
};

class RescueCall : public testing::Test, public support::BattleScreen {
protected:
    // An ASSERT in here ends only this helper, so the tests wrap the call in
    // ASSERT_NO_FATAL_FAILURE to stop as well.
    void pauseARaid(bool isHost = true)
    {
        support::putRaid(server, UserData::getInstance()->getID());
        const auto raid = QuestStart::of("450101");
        raid->raid = { .id = "r1", .enemy = RaidEnemyMaster::get("1") };
        std::shared_ptr<BikeQuest> quest;
        // The quest is filled in by the answer's callback, so it may be looked at only after
        // settle().
        LoadingLayer::send(
            raid->buildRequest(), [&](GameServerRequest& answered) { quest = raid->accept(answered.getResponse()); });
        settle();
        ASSERT_TRUE(quest);
        room.hostRaid(quest);
        ASSERT_TRUE(start(quest));
        // Set once the ride has started and before the menu opens, so that the menu meets the role
        // that the test wants.
        state.setIsRaidHost(isHost);
        ASSERT_TRUE(rideTo(BikeSceneState::Idle));
        scene().showPauseMenu();
        step();
    }

    void choose(std::string_view text)
    {
        ASSERT_TRUE(tapText(text)) << text;
        settle();
    }

    RaidRescueDialog* dialog() const { return findFront<RaidRescueDialog>(); }

    void flip(Tag tag)
    {
        const Node* content = findText("Other riders")->getParent();
        tap(content->getChildByTag(tag));
        wait(0.3f);
    }

    // Joins the targets in the order of arrival, each with a space after it. One comparison thus
    // covers both the number of requests and what they asked for: "friend " is a single call, and
    // "" means that none came.
    std::string sentTargets() const
    {
        std::string targets;
        for (const auto& arrival : server.arrivals("raid/rescue"))
            targets += json_string_value(json_object_get(arrival.params().get(), "rescue_target")) + std::string(" ");
        return targets;
    }

    support::SharedRoom room;
};

}

INSTANTIATE_TEST_SUITE_P(Displays, HudInTheScene, testing::Values(support::NORMAL_DISPLAY, support::WIDE_DISPLAY));

// Through the loading scene, so that only the files that the battle names are granted.
TEST_P(HudInTheScene, FollowsARideIntoFeverAndThePauseMenu)
{
    rider.usesSkills = false;
    ASSERT_TRUE(desktop::startQuest(*this, "40102"));
    ASSERT_TRUE(rideTo(BikeSceneState::Idle));
    rider.rideFor(4);
    savePicture("scene-solo");

    ride().startChainUp(10);
    rider.rideFor(1.1f);
    savePicture("scene-fever-begins");
    ASSERT_TRUE(rider.rideUntil([&] { return state.getFever(); }, 20));
    rider.rideFor(1);
    EXPECT_TRUE(shows(std::to_string(state.getChain())));
    savePicture("scene-fever");

    back();
    EXPECT_TRUE(shows("Ride on"));
    savePicture("scene-pause");
    // The leader's skill is looked for while the face is still held down, hence the separate
    // release.
    press(layers().hud->getFaceNodeCenterPosition(0));
    EXPECT_TRUE(shows("Leader skill"));
    savePicture("scene-pause-leader");
    release();
    // Each button opens a dialog that its answer closes again. Giving up is answered with No, or
    // the ride would be over.
    for (auto [button, answer] : { std::pair("Missions", "OK"), { "Spoils", "OK" }, { "Give up", "No" } }) {
        for (const char* text : { button, answer }) {
            ASSERT_TRUE(tapText(text)) << button;
            wait(0.4f);
        }
    }
}

TEST_F(RescueCall, IsSentOnceFromThePauseMenu)
{
    ASSERT_NO_FATAL_FAILURE(pauseARaid());
    savePicture("scene-pause-raid");
    choose("Call for help");
    savePicture("scene-rescue");
    flip(FRIEND_SWITCH);
    choose("Cancel");
    // Cancelling must drop the flipped switch and not store it.
    EXPECT_FALSE(UserSettings::getIsRaidRescueFriend());

    choose("Call for help");
    // The dialog opens with "all" on and "friend" off. This flip leaves neither, so OK is turned
    // down; flipping "friend" afterwards makes the target "friend".
    flip(ALL_SWITCH);
    choose("OK");
    EXPECT_TRUE(answer("dialog_not_select_rescue_target"));
    flip(FRIEND_SWITCH);
    choose("OK");
    EXPECT_TRUE(answer("dialog_success_raid_rescue"));
    EXPECT_EQ(sentTargets(), "friend ");
    EXPECT_FALSE(UserSettings::getIsRaidRescueAll());

    choose("Call for help");
    // Once a call has gone through, the same button opens nothing.
    EXPECT_FALSE(dialog());
    savePicture("scene-pause-rescued");
}

// The title would lose the raid's ride, and so would home.
TEST_F(RescueCall, CanBeRepeatedWhateverTheServerRefusesItFor)
{
    ASSERT_NO_FATAL_FAILURE(pauseARaid());
    choose("Call for help");
    for (const auto& [refusal, notice] : { std::pair(support::fault::maintenance(), "api_under_maintenance_error"),
             { support::fault::error(10100102), "error 10100102" },
             { support::fault::error(10650113), "api_raid_battle_limit_is_already_expired" } }) {
        // Each refusal answers one request only. The dialog has to outlive all three, as the next
        // OK is tapped in it without opening it again.
        server.script("raid/rescue", refusal, 1);
        choose("OK");
        EXPECT_TRUE(answer(notice));
        wait(0.4f);
    }
    // None of the refusals may have led away from the ride.
    EXPECT_EQ(trail, "");
    choose("OK");
    EXPECT_TRUE(answer("dialog_success_raid_rescue"));
}

TEST_F(RescueCall, IsOnlyTheHostsAndLeadsNowhereOnceTheTimeIsUp)
{
    ASSERT_NO_FATAL_FAILURE(pauseARaid(false));
    choose("Call for help");
    EXPECT_FALSE(dialog());

    // The menu is closed and opened again after the change, so the new one comes up for a host.
    state.setIsRaidHost(true);
    choose("Ride on");
    scene().showPauseMenu();
    step();
    choose("Call for help");
    // Far past any limit, and set while the dialog is already open: OK must then close it without
    // sending.
    state.setTotalPlayRaidLimitTime(1e6);
    step(2);
    choose("OK");
    EXPECT_FALSE(dialog());
    EXPECT_EQ(sentTargets(), "");
}

TEST_F(RescueCall, IsOfferedToAHostWhoGivesUp)
{
    ASSERT_NO_FATAL_FAILURE(pauseARaid());
    choose("Give up");
    choose("Yes");
    ASSERT_TRUE(waitUntil([&] { return dialog(); }));
    settle();
    flip(FRIEND_SWITCH);
    choose("OK");
    EXPECT_TRUE(shows("Your call for help is on its way."));
    // "All" was on from the start and the flip added "friend".
    EXPECT_EQ(sentTargets(), "both ");
}

TEST_F(RescueCall, IsTaughtByAStoryAndAPointerThatStoreNothing)
{
    AssetNames files;
    RaidRescueDialog::getRequiredAssets(files);
    // The dialog is made from granted assets, so they are requested first; no battle has loaded
    // them here.
    const auto granted =
        autoasset::AutoAsset::getInstance()->requestAssets(files, autoasset::Dispatcher::PRIORITY_SCREEN);
    const auto lesson = RaidRescueDialog::create(granted, true);
    lesson->setYesCallback([&] { note(lesson->getRescueTarget()); });
    lesson->show();
    ASSERT_TRUE(desktop::readStory(*this));
    ASSERT_TRUE(waitUntil([&] { return findFront<TutorialLayer>(); }));
    back();
    wait(0.5f);
    savePicture("rescue-lesson");
    tap(lesson->getYesButton());
    wait(0.5f);
    // Nothing was flipped, yet the lesson answers with both targets. The user's own setting must
    // stay off all the same.
    EXPECT_EQ(trail, "both");
    EXPECT_FALSE(UserSettings::getIsRaidRescueFriend());
}
