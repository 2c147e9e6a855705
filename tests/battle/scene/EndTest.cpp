/*
 * Plays battles in the running game up to their end and checks what becomes of the run when it is
 * won, lost, continued, given up or interrupted. A test usually scripts the server's faults first,
 * since the requests go out as soon as the battle ends, then rides to a win or a loss and answers
 * the dialogs by their text. Afterwards it compares the requests that arrived with the player's
 * coins and gems and with the saved run. That run has to stay loadable while its end is unsettled,
 * and its text is empty once the run is over.
 */
#include "desktop/pilot/shortcuts.h"
#include "engine/timeline/QAVNode.h"
#include "game/base/StringResource.h"
#include "game/battle/ride/BikeActionController.h"
#include "game/battle/rules/BikeQuest.h"
#include "game/battle/scene/BikeLoadingScene.h"
#include "game/battle/stages/BikeActionLayer.h"
#include "game/battle/stages/BikeNode.h"
#include "game/flow/SceneManager.h"
#include "game/master/skills/SkillComponentMaster.h"
#include "game/screens/results/BikeBattleResultLayer.h"
#include "game/userdata/UserData.h"
#include "tests/support/LosingScreen.h"
#include "tests/support/isAtHomeOrMap.h"

using namespace korvan;
using namespace support;
using enum BikeSceneState;
using Outcome = desktop::AutoRider::Outcome;

namespace {

class End : public testing::Test, protected LosingScreen {
protected:
    bool winQuickly(const std::string& questId = "10102") { return start(questId) && LosingScreen::winQuickly(); }

    bool leavesForHomeOrMap() { return desktop::leaveResult(*this) && waitUntil(isAtHomeOrMap); }

    // The clock counts as gone when its movie is squeezed to a width of zero; the node itself may
    // still be there. Effects without a movie of that name are passed over.
    bool hasClockGoneOut() const
    {
        return findFront([](engine::Node& node) {
            auto* effect = dynamic_cast<engine::QAVNode*>(&node);
            const auto* clock = effect ? effect->findMovie("clock") : nullptr;
            return clock && clock->GetScaleX() == 0;
        });
    }

    // Puts the membership straight into the player's local data without asking the server. It must
    // be there before the ride whose end is to name the group.
    static void joinRankingGroup(const std::string& groupId)
    {
        auto* player = UserData::getInstance();
        player->insertOrUpdateAndResize(UserData::getTypeOfRankingDetail("1"), player->getID(),
            json::object({ { "ranking_id", "1" }, { "user_id", player->getID() }, { "group_id", groupId } }));
    }
    // Passes when no request has arrived, so callers first wait for the number they expect.
    void expectEndsToNameGroup(const std::string& groupId) const
    {
        for (const auto& end : server.arrivals("quest/end"))
            EXPECT_EQ(json::text(json_object_get(end.params().get(), "group_id")), groupId);
    }

    int gems() const { return UserData::getInstance()->getHC(); }
    size_t calls(const char* path) const { return server.arrivals(path).size(); }
};

}

TEST_F(End, AWinOutlastsEveryFaultOfTheServerAndIsPaidOnce)
{
    allowInLog("");
    const int coins = UserData::getInstance()->getSC();
    // Each fault is used up by one call. Three calls fail and the fourth goes through, which makes
    // the four arrivals counted below.
    server.script("quest/end", fault::error(10100211), 1);
    server.script("quest/end", fault::lostAnswer(), 1);
    server.script("quest/end", fault::noAnswer(), 1);
    ASSERT_TRUE(winQuickly());

    ASSERT_TRUE(answer("dialog_retry_or_go_top", "Yes"));
    savePicture("battle-end-retry");
    ASSERT_TRUE(answer("dialog_retry_or_go_top", "Yes"));
    ASSERT_TRUE(answer("OK"));
    back();
    // After the OK and the back key the win is still unpaid, so its saved run has to be there.
    EXPECT_NE(state.load(), "");
    ASSERT_TRUE(answer("(code 10100211)", "Yes"));

    ASSERT_TRUE(leavesForHomeOrMap());
    EXPECT_EQ(calls("quest/end"), 4u);
    EXPECT_EQ(state.load(), "");
    // One of the failed calls did reach the server, so the win could have been paid twice. The
    // gain must cover the battle's coins once, with room for other rewards, but stay below double.
    const int gained = UserData::getInstance()->getSC() - coins;
    EXPECT_GE(gained, state.getQuest()->getTotalGainedSc1());
    EXPECT_LT(gained, 2 * state.getQuest()->getTotalGainedSc1());
}

// It isn't saved, so the title, to which a maintenance leads elsewhere, would lose it.
TEST_F(End, ANewPlayersFirstRideOutlastsAMaintenance)
{
    // The server and the game each keep the progress, so both are set back to the start.
    server.editPlayer([](server::Player& player) { player.info().set("tutorial_progress", 0); });
    UserData::getInstance()->setTutorialProgress(0);
    // Each of the two calls meets the maintenance once, which is why the same dialog is answered
    // twice below.
    for (const char* call : { "tutorial/progress", "quest/end" })
        server.script(call, fault::maintenance(), 1);
    ASSERT_TRUE(start("999"));
    ASSERT_TRUE(rider.rideUntil([this] { return scene().getSceneState() == SendingTutorialAPI; }));
    ASSERT_TRUE(answer("battle_closed_loses_run", "Yes"));
    savePicture("battle-end-closed");
    ASSERT_TRUE(answer("battle_closed_loses_run", "Yes"));
    ASSERT_TRUE(leavesForHomeOrMap());
}

TEST_F(End, ARankingsRideNamesThePlayersGroupHoweverOftenItIsSent)
{
    allowInLog("");
    joinRankingGroup("g7");
    server.script("quest/end", fault::cut(), 1);
    ASSERT_TRUE(winQuickly("410101"));
    ASSERT_TRUE(answer("dialog_retry_or_lose_run", "Yes"));
    // Both the failed request and its repetition must have arrived before their groups are
    // compared.
    ASSERT_TRUE(waitUntil([&] { return calls("quest/end") == 2; }));
    expectEndsToNameGroup("g7");
}

TEST_F(End, ARankingsRideNamesThePlayersGroupAfterACrashToo)
{
    allowInLog("");
    joinRankingGroup("g7");
    server.script("quest/end", fault::cut(), 1);
    ASSERT_TRUE(fight("410101") && lose());
    giveUp();
    ASSERT_TRUE(waitForText(tableText("dialog_retry_or_go_top")));
    // The dialog is left unanswered and the run is resumed instead, as after a crash. The second
    // request then goes out without the player's doing.
    ASSERT_TRUE(resume());
    ASSERT_TRUE(waitUntil([&] { return calls("quest/end") == 2; }));
    expectEndsToNameGroup("g7");
}

TEST_F(End, AWinThatCouldNotBeSentIsResumedAsAWin)
{
    allowInLog("");
    server.script("quest/end", fault::cut(), 1);
    ASSERT_TRUE(winQuickly());
    ASSERT_TRUE(answer("dialog_retry_or_go_top", "No"));
    EXPECT_EQ(trail, "title");

    ASSERT_TRUE(resume());
    // The resumed run goes on at the victory and not in the battle, so the player need not win
    // again.
    EXPECT_EQ(scene().getSceneState(), WinAnimation);
    EXPECT_EQ(rider.ride(), Outcome::WON);
}

TEST_F(End, AWinThatAFullDeviceCannotKeepAsksForRoom)
{
    allowInLog("");
    // The device reports no free space at all, which brings up the request to free 2.00 MB.
    device.host.answer("KorvanActivity.getAvailableSize", int64_t(0));
    server.script("quest/end", fault::status(500), 1);
    ASSERT_TRUE(winQuickly());
    ASSERT_TRUE(waitForText("free 2.00 MB"));
    wait(0.5f);
    savePicture("battle-end-full-device");
    ASSERT_TRUE(answer("your run is kept", "Yes"));
    ASSERT_TRUE(leavesForHomeOrMap());
}

TEST_F(End, TheResultComesBetweenTheAnswerAndTheBars)
{
    ASSERT_TRUE(winQuickly());
    // The battle is won but the answer is still out, and the result has to wait for it.
    EXPECT_FALSE(findFront<BikeBattleResultLayer>());
    ASSERT_TRUE(waitUntil([&] { return findFront<BikeBattleResultLayer>(); }));
    EXPECT_TRUE(state.getQuest()->getQuestEndResponse());
    // Started while the result is showing, to have an effect on the bike that must last until the
    // player taps the result away.
    ride().startItem(SkillComponentMaster::create(SkillComponentType::ITEM_INVINCIBLE), 0);
    wait(6);
    ASSERT_TRUE(findFront<BikeBattleResultLayer>());

    const engine::Node* shield = layers().action->getBikeNode()->getInvincibleEffect();
    EXPECT_TRUE(shield->isVisible());
    ASSERT_TRUE(waitUntil([this] {
        tap(engine::visibleSize().center());
        return !findFront<BikeBattleResultLayer>();
    }));
    // The shield goes out in the frame after the result has closed, so one step is needed before
    // looking.
    step();
    EXPECT_FALSE(shield->isVisible());
    EXPECT_TRUE(leavesForHomeOrMap());
}

TEST_F(End, ContinuesRebuildTheBattleAndLeaveNothingBehind)
{
    ASSERT_TRUE(fight("10102"));
    const int before = gems();
    // Runs the continue three times, hence the three continues and three requests expected below.
    expectNothingLeftBehind(3, [&] {
        ASSERT_TRUE(lose());
        // Copied, because the first call may take down the screen that owns it. The second call
        // stands for a double tap and must not send or charge again.
        const auto answer = loseScreen()->onContinue;
        answer();
        answer();
        ASSERT_TRUE(waitForState(Idle));
    });
    EXPECT_EQ(state.getContinueCount(), 3);
    EXPECT_EQ(calls("quest/retry"), 3u);
    EXPECT_LT(gems(), before);
    EXPECT_EQ(state.getHp(), state.getMaxHp());

    openRoad();
    EXPECT_EQ(rider.ride(), Outcome::WON);
}

TEST_F(End, AContinueWhoseAnswerWasLostIsPaidOnce)
{
    allowInLog("");
    ASSERT_TRUE(fight("10102"));
    const int before = gems();
    ASSERT_TRUE(lose());
    continueRun();
    ASSERT_TRUE(waitForState(Idle));
    // The first continue runs undisturbed and so shows the price to measure the second one by.
    const int price = before - gems();

    // The server has taken the gem, but the game doesn't learn of it and asks again.
    server.script("quest/retry", fault::lostAnswer(), 1);
    ASSERT_TRUE(lose());
    continueRun();
    ASSERT_TRUE(answer("dialog_retry_or_go_top", "Yes"));
    ASSERT_TRUE(waitForState(Idle));
    EXPECT_EQ(state.getContinueCount(), 2);

    openRoad();
    ASSERT_EQ(rider.ride(), Outcome::WON);
    // Allows for two prices and no third. With 10 gems and a price of 1, at least 8 must be left,
    // while a double charge would leave 7. More is fine, as a win may bring gems.
    EXPECT_GE(gems(), before - 2 * price);
}

TEST_F(End, ARestartDuringAContinueAsksTheServerWhatBecameOfIt)
{
    allowInLog("");
    ASSERT_TRUE(fight("10102"));
    for (const bool wasCounted : { false, true }) {
        // With the lost answer the server has counted the continue; with no answer it hasn't. The
        // game sees a failure both times and can't tell them apart by itself.
        server.script("quest/retry", wasCounted ? fault::lostAnswer() : fault::noAnswer(), 1);
        // The first round ends at the lose dialog, so the second one starts there and needs no new
        // defeat.
        ASSERT_TRUE(scene().getSceneState() == LoseDialog || lose());
        continueRun();
        ASSERT_TRUE(answer("dialog_retry_or_go_top", "No"));

        // The question about the count fails once too, and the player has to be able to repeat it.
        server.script("quest/retry_count", fault::noAnswer(), 1);
        ASSERT_TRUE(resume());
        ASSERT_TRUE(answer("dialog_retry_or_go_top", "Yes"));
        // A counted continue leads back into the battle, an uncounted one to the lose dialog. The
        // count below is accordingly 1 or 0.
        EXPECT_TRUE(waitForState(wasCounted ? Idle : LoseDialog));
        EXPECT_EQ(state.getContinueCount(), wasCounted);
    }
}

TEST_F(End, AFreeContinueTellsItsStoryAndAsksNobody)
{
    ASSERT_TRUE(fight("30605"));
    ASSERT_TRUE(lose());
    EXPECT_TRUE(loseScreen()->freeContinueMessage);
    continueRun();
    // The story starts at once, with no request in between.
    EXPECT_EQ(scene().getSceneState(), WaitForContinueNovel);
    ASSERT_TRUE(rideTo(Idle));
    EXPECT_EQ(calls("quest/retry"), 0u);
}

TEST_F(End, ATimeLimitEndsTheRunAndAContinueRestartsIt)
{
    ASSERT_TRUE(fight("40604"));
    // This time counts up, so the run has two seconds left.
    state.setTotalPlayLimitTime(state.getTimeLimit() - 2.f);
    ASSERT_TRUE(waitForState(LoseDialog));
    EXPECT_TRUE(loseScreen()->isTimeUp);
    EXPECT_TRUE(waitUntil([this] { return hasClockGoneOut(); }));
    continueRun();
    ASSERT_TRUE(waitForState(Idle));
    // Counting starts again from zero, so just after the continue less than a second has gone by.
    EXPECT_LT(state.getTotalPlayLimitTime(), 1);
}

TEST_F(End, ARestartDoesNotChangeWhatARunWasLostBy)
{
    ASSERT_TRUE(fight("40604"));
    const auto secondBeforeTheEnd = static_cast<float>(state.getTimeLimit() - 1);
    // Loading a run adds three seconds to its time. A run lost otherwise with one second left thus
    // comes back two seconds past its limit, and it must not be taken for one that ran out of
    // time.
    for (const bool isByTime : { false, true }) {
        state.setTotalPlayLimitTime(secondBeforeTheEnd);
        ASSERT_TRUE(isByTime ? waitForState(LoseDialog) : lose());
        EXPECT_EQ(loseScreen()->isTimeUp, isByTime);
        ASSERT_TRUE(resume() && waitForState(LoseDialog));
        EXPECT_EQ(loseScreen()->isTimeUp, isByTime);
        continueRun();
        ASSERT_TRUE(waitForState(Idle));
    }
}

TEST_F(End, ARestartDuringASecondFreeContinueAsksOnceMore)
{
    ASSERT_TRUE(fight("30605") && lose());
    continueRun();
    ASSERT_TRUE(rideTo(Idle) && lose());
    // Saves the run as if the game had been closed in the middle of the second continue.
    state.setSavedBikeSceneState(SendingContinue);
    state.saveAndWait();

    ASSERT_TRUE(resume() && waitForState(LoseDialog));
    EXPECT_TRUE(loseScreen()->freeContinueMessage);
    continueRun();
    ASSERT_TRUE(rideTo(Idle));
    // The interrupted attempt and its repetition count as one, which makes two together with the
    // first.
    EXPECT_EQ(state.getContinueCount(), 2);
}

TEST_F(End, ARunThatWasGivenUpIsOverAlsoWhenItsAnswerWasLost)
{
    allowInLog("");
    // A run can be given up on the lose screen or in the middle of the battle, and both ways have
    // to end the same.
    for (const bool isBeaten : { false, true }) {
        ASSERT_TRUE(fight("10102"));
        // The server has closed the run, but the game doesn't know and still holds its saved text.
        server.script("quest/end", fault::lostAnswer(), 1);
        if (isBeaten) {
            ASSERT_TRUE(lose());
            giveUp();
        } else {
            scene().retire();
        }
        ASSERT_TRUE(answer("dialog_retry_or_go_top", "No"));

        // Resuming leads out of the battle instead of back into it, and the saved run is deleted
        // on the way.
        ASSERT_TRUE(resume());
        ASSERT_TRUE(waitUntil(isAtHomeOrMap));
        EXPECT_EQ(state.load(), "");
    }
}

TEST_F(End, ATrainingRunIsNeverReported)
{
    // The second argument makes this a training run.
    ASSERT_TRUE(start(desktop::requestQuest(*this, "10102"), true));
    ASSERT_TRUE(rideTo(Idle) && lose());
    loseScreen()->onRetryTraining();
    ASSERT_TRUE(rideTo(Idle) && lose());
    giveUp();
    ASSERT_TRUE(leavesForHomeOrMap());
    // Neither the repeated battle nor giving up may reach the server.
    EXPECT_EQ(calls("quest/retry") + calls("quest/end"), 0u);
    EXPECT_EQ(state.load(), "");
}

TEST_F(End, AnUnreadableSavedRunIsDeletedOnTheWayToTheTitle)
{
    allowInLog("");
    // The closing brace is missing, so the text doesn't parse.
    AppData::getInstance()->put(AppDataSnapshot::KEY_BATTLE, R"({"quest": 7)");
    BikeLoadingScene::resumeSavedRun();
    ASSERT_TRUE(answer("Returning to the title"));
    EXPECT_EQ(trail, "title");
    EXPECT_EQ(state.load(), "");
}
