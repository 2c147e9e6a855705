/*
 * Loses battles alone, in raids and in shared rooms, and checks what the player is asked and what
 * the server gets to hear. A test starts a battle, loses it and answers the dialogs by their
 * texts. The requests counted at the server then tell a paid continue (quest/retry) from the end
 * of a run (quest/end). The tests of the fixture run on two displays, while the raid's events and
 * the walk through a whole run are played once.
 */
#include "game/master/raids/bosses/RaidEnemyMaster.h"
#include "game/screens/raid/RaidRescueDialog.h"
#include "game/screens/results/lose/MultiContinueDialog.h"
#include "game/ui/dialogs/CommonDialog.h"
#include "game/userdata/UserData.h"
#include "game/userdata/settings/UserSettings.h"
#include "tests/support/Game.h"
#include "tests/support/Masters.h"
#include "tests/support/SharedBattle.h"
#include "tests/support/isAtHomeOrMap.h"

using namespace korvan;
using namespace support;
using enum BikeSceneState;

namespace {

class Losing : public testing::TestWithParam<engine::Size>, protected SharedBattle {
protected:
    Losing()
        : SharedBattle(GetParam())
    {
    }

    // The pauses keep the tap, and whatever the test does next, out of a dialog that is still
    // moving. A failed ASSERT leaves only this method, and the calling test goes on.
    void choose(const char* text)
    {
        ASSERT_TRUE(waitForText(text)) << text;
        wait(0.4f);
        ASSERT_TRUE(tapText(text)) << text;
        wait(0.4f);
    }

    // Also right after the server has been told.
    void takeGems()
    {
        UserData::getInstance()->setHC(0);
        UserSettings::setSuccessQueryHardCurrency(true);
    }

    int gems() const { return UserData::getInstance()->getHC(); }
    bool leavesForHomeOrMap() { return waitUntil(isAtHomeOrMap); }
    size_t calls(const char* path) const { return server.arrivals(path).size(); }
};

}

TEST_P(Losing, APlayerContinuesForAGemOrGivesUpAndMayThinkAgain)
{
    ASSERT_TRUE(fight("10102") && lose());
    wait(0.8f);
    savePicture("lose-defeat");
    ASSERT_TRUE(waitForText("Your gems"));
    wait(0.4f);
    savePicture("lose-continue");
    // The gem is given to the server and to the client, so that both agree on the balance when the
    // continue is paid.
    server.editPlayer([](server::Player& player) { player.row("hard_currency").set("hc", 1); });
    UserData::getInstance()->setHC(1); // exactly the price
    back(); // does nothing
    choose("Give up");
    savePicture("lose-give-up");
    back(); // closes the question
    wait(0.4f);
    choose("Ride on");
    ASSERT_TRUE(waitForState(Idle));
    EXPECT_EQ(gems(), 0);
    EXPECT_EQ(calls("quest/retry"), 1u);

    // The gem is spent by now, so this second defeat in the same run is used for giving up.
    ASSERT_TRUE(lose());
    choose("Give up");
    choose("Yes");
    wait(1);
    savePicture("lose-game-over");
    ASSERT_TRUE(leavesForHomeOrMap());
    EXPECT_EQ(calls("quest/end"), 1u);
}

TEST_P(Losing, WithoutAGemTheShopIsOfferedAndTheQuestionStays)
{
    ASSERT_TRUE(fight("10102") && lose());
    takeGems();
    // The first round closes the message with the back key and must find the question again; the
    // second one takes its button, which leads to the shop.
    for (const bool closesByKey : { true, false }) {
        choose("Ride on");
        ASSERT_TRUE(waitForText("You don't have enough gems."));
        savePicture("lose-no-gems");
        if (closesByKey)
            back();
        else
            choose("OK");
        wait(0.4f);
    }
    EXPECT_EQ(calls("quest/retry"), 0u);
    ASSERT_TRUE(waitForText("Refresh")); // the gem shop
    wait(0.5f);
    // Leaving the shop must uncover the question, which is still to be answered.
    back();
    wait(0.5f);
    choose("Give up");
    choose("Yes");
    EXPECT_TRUE(leavesForHomeOrMap());
}

TEST_P(Losing, AFreeContinueSaysWhyAndCostsNothing)
{
    ASSERT_TRUE(fight("30605") && lose());
    // With no gems left a paid continue would be refused, so riding on shows that this one is
    // free.
    takeGems();
    ASSERT_TRUE(waitForText("The whole town is holding up candles"));
    wait(0.4f);
    savePicture("lose-free");
    choose("Ride on");
    ASSERT_TRUE(rideTo(Idle));
    EXPECT_EQ(calls("quest/retry"), 0u);
}

TEST_P(Losing, WhenTimeIsUpThePictureGoesOffBeforeTheQuestion)
{
    ASSERT_TRUE(fight("40604"));
    // One second is left on the clock, so this defeat comes from the time limit and not from
    // damage.
    state.setTotalPlayLimitTime(state.getTimeLimit() - 1.f);
    ASSERT_TRUE(waitForState(LoseDialog));
    wait(4);
    savePicture("lose-time-up");
    choose("Ride on");
    ASSERT_TRUE(waitForState(Idle));
    // The continue has to start the clock anew, or time would be up again at once.
    EXPECT_LT(state.getTotalPlayLimitTime(), 1);
}

TEST_P(Losing, ARaidsHostMayCallForHelpAndAFailedCallCanBeRepeated)
{
    allowInLog("");
    ASSERT_TRUE(startRaid() && rideTogetherTo(Idle) && lose());
    ASSERT_TRUE(waitUntil([&] { return findFront<RaidRescueDialog>(); }));
    // Only the first call is cut off, and the repeated one gets through.
    server.script("raid/rescue", fault::cut(), 1);
    choose("OK");
    settle();
    wait(0.4f);
    savePicture("lose-rescue-failed");
    ASSERT_TRUE(answer("", "OK"));
    choose("OK");
    ASSERT_TRUE(answer("dialog_success_raid_rescue"));
    // Either sign of leaving will do, as the battle scene may already be gone when this looks.
    ASSERT_TRUE(waitUntil([&] { return !BikeScene::getRunning() || trail == "returnToHome"; }));
    EXPECT_EQ(calls("quest/end"), 1u);
    EXPECT_EQ(calls("quest/raid_snapshot"), 1u) << "the boss keeps its wounds";
}

TEST_P(Losing, InARoomTheQuestionGoesOnceTheOthersHaveWon)
{
    RelayPeer* guest = startAsHost();
    ASSERT_TRUE(guest);
    makeReady(*guest);
    ASSERT_TRUE(rideTogetherTo(Idle) && lose());
    ASSERT_TRUE(waitUntil([&] { return findFront<MultiContinueDialog>(); }));
    wait(0.4f);
    savePicture("lose-in-a-room");
    takeGems();
    choose("Ride on");
    // Without gems the choice puts a message over the question, so the victory of the others has
    // two dialogs to take away.
    ASSERT_TRUE(findFront<CommonDialog>());

    guest->send(RoomEvent::ENEMY_DEAD, { { "ad", state.getBattleCount() }, { "cf", 0 } });
    EXPECT_TRUE(waitUntil([&] { return !findFront<MultiContinueDialog>() && !findFront<CommonDialog>(); }));
}

TEST_P(Losing, AFreeContinueIsFreeInARoomToo)
{
    // The row has to be there before the battle starts. In the raw string \n reaches the JSON
    // parser as an escape, so the text has two lines.
    Masters::put(
        "quest_free_continue", R"([{ "id": "20001", "descliptions": ["The lanterns wait\nfor you. Ride on!"] }])");
    RelayPeer* guest = startAsHost();
    ASSERT_TRUE(guest);
    makeReady(*guest);
    ASSERT_TRUE(rideTogetherTo(Idle) && lose());
    takeGems();
    ASSERT_TRUE(waitForText("The lanterns wait"));
    wait(0.4f);
    savePicture("lose-free-in-a-room");
    EXPECT_FALSE(shows("Your gems"));
    choose("Ride on");
    EXPECT_TRUE(waitUntil([&] { return state.getHp() > 0; }));
    EXPECT_EQ(calls("quest/retry"), 0u);
}

INSTANTIATE_TEST_SUITE_P(Displays, Losing, testing::Values(NORMAL_DISPLAY, WIDE_DISPLAY),
    [](const auto& info) { return info.param == NORMAL_DISPLAY ? "Normal" : "Wide"; });

TEST(ARaidsFallenHost, IsAskedOnceAndOnlyWhileThereIsARaidToHelpIn)
{
    // The common function type lets three different lambdas stand in one list.
    const std::function<void(BikeState&)> endOfTime = [](auto& state) { state.setTotalPlayRaidLimitTime(1e6); };
    const std::function<void(BikeState&)> endOfLastBattle = [=](auto& state) {
        state.setIsRaidLastBattle(true);
        endOfTime(state);
    };
    const std::function<void(BikeState&)> victoryOfOthers = [](auto& state) {
        // The largest int is more than enough to finish the enemy, whatever it has left.
        state.dealsDamageToEnemy(INT_MAX, true, 0);
    };
    for (const auto& [event, isStillAsked] :
        { std::pair(endOfTime, true), { endOfLastBattle, false }, { victoryOfOthers, false } }) {
        // Each event gets a run of its own, because it leaves the raid changed.
        SharedBattle run;
        run.allowInLog("");
        ASSERT_TRUE(run.startRaid() && run.rideTogetherTo(Idle) && run.lose());
        ASSERT_TRUE(run.waitUntil([&] { return run.findFront<RaidRescueDialog>(); }));
        event(run.state);
        if (isStillAsked) {
            // That nothing happens cannot be waited for, so the dialog is given two seconds in
            // which it could wrongly close.
            run.wait(2);
            EXPECT_EQ(run.scene().getSceneState(), LoseDialog);
            EXPECT_TRUE(run.findFront<RaidRescueDialog>());
        } else {
            EXPECT_TRUE(run.waitUntil(
                [&] { return !run.findFront<RaidRescueDialog>() && run.server.arrivals("quest/end").size() == 1; }));
        }
    }
}

TEST(LosingWalk, ARunIsLostContinuedWonAndLeadsBackToTheStory)
{
    support::Game game;
    EXPECT_TRUE(game.walk("continue"));
    EXPECT_TRUE(engine::runningSceneAs<StoryScene>());
    EXPECT_EQ(game.server.arrivals("quest/retry").size(), 1u);
}
