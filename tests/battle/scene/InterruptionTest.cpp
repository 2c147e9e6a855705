/*
 * Interrupts a run as each listed state begins, by sending the app to the background and pressing
 * the back key, and checks that the run goes on. A table pairs each state with the road that
 * reaches it and with whether the pause menu should open. The fixture copies its road's rows into
 * a map and takes a row out when its state is tried, while a ride function steers the battle
 * through these states; rows left over fail the test. Two further tests check that the table is
 * complete and that a run dropped at random moments resumes with the same dice.
 */
#include "desktop/pilot/shortcuts.h"
#include "game/base/LazyJSON.h"
#include "game/battle/hud/BikeHudLayer.h"
#include "game/battle/ride/BikeActionController.h"
#include "game/battle/room/RoomKeys.h"
#include "game/battle/rules/enemy/BikeEnemy.h"
#include "game/battle/stages/BikeBackgroundLayer.h"
#include "game/master/raids/bosses/RaidEnemyMaster.h"
#include "game/userdata/UserData.h"
#include "game/userdata/settings/UserSettings.h"
#include "tests/support/GameCalls.h"
#include "tests/support/SharedBattle.h"
#include "tests/support/isAtHomeOrMap.h"

#include <random>
#include <set>

using namespace korvan;
using namespace support;
using enum BikeSceneState;
using Outcome = desktop::AutoRider::Outcome;

namespace {

// Each leads to states that the others don't.
enum class Road { LESSON, START_STORY, FAR_BOSS, LOSS, FREE_CONTINUE, TOGETHER, RAID };

// Where a run is interrupted, as the state begins, and whether that opens the pause menu.
struct Interruption {
    BikeSceneState state;
    Road road;
    // Left empty, either outcome passes, because the check then compares the menu's presence with
    // itself.
    std::optional<bool> opensMenu;
};

// A state may have one row only, under a road that surely passes through it. A second row for the
// same state fails the test of the table, and a road that misses its state fails its own run.
constexpr Interruption INTERRUPTIONS[] = {
    { FirstTutorialParts, Road::LESSON, true },
    { SoulNovel, Road::LESSON, false },
    { ShowLeaderUnitTutorial, Road::LESSON, true },
    { SendingTutorialAPI, Road::LESSON, false },

    { QuestStartNovel, Road::START_STORY, false },
    { ShowEnemy, Road::START_STORY, true },

    { Idle, Road::FAR_BOSS, true },
    { AnimationUnit, Road::FAR_BOSS, true },
    { AnimationEnemy, Road::FAR_BOSS, true },
    { BossWarning, Road::FAR_BOSS, true },
    { ChangingToCloseMode, Road::FAR_BOSS, true },
    { ChangingToDistanceMode_JumpUp, Road::FAR_BOSS, true },
    { ChangingToDistanceMode_MoveDown, Road::FAR_BOSS, true },
    { WinBeforeAnimation, Road::FAR_BOSS, true },
    { WinAnimation, Road::FAR_BOSS, true },
    { QuestCleared, Road::FAR_BOSS, true },
    { SendingQuestCleared, Road::FAR_BOSS, false },
    { Result, Road::FAR_BOSS, false },

    { WaitForEnemyNovel, Road::LOSS, true },
    { EnemyNovel, Road::LOSS, false },
    { AnimationPoisonDead, Road::LOSS, true },
    { WaitForBattleAfterNovel, Road::LOSS, true },
    { BattleAfterNovel, Road::LOSS, false },
    { LoseDialog, Road::LOSS, false },
    { SendingContinue, Road::LOSS, false },
    { BattleSign, Road::LOSS, std::nullopt }, // not before the wait for the server's answer has left the screen
    { SendingGaveUp, Road::LOSS, false },
    { GaveUpWaitingForNextScene, Road::LOSS, false },
    { GaveUpToNextNovelScene, Road::LOSS, false },
    { WaitingForStrongSupporterNovelScene, Road::LOSS, false },
    { StrongSupporterNovelScene, Road::LOSS, false },
    { GaveUpToNextScene, Road::LOSS, false },

    { WaitForContinueNovel, Road::FREE_CONTINUE, true },
    { ContinueNovel, Road::FREE_CONTINUE, false },

    { WaitForBattle, Road::TOGETHER, false },
    { WaitForRemotePlayerQuestCleared, Road::TOGETHER, false },

    { RaidTimeUp, Road::RAID, false },
};

class InterruptedRun : public testing::TestWithParam<Road>, protected SharedBattle {
protected:
    InterruptedRun()
    {
        // Rows of other roads stay out, since whatever is still in the map at the end counts as a
        // failure.
        for (const Interruption& row : INTERRUPTIONS) {
            if (row.road == GetParam())
                due[row.state] = row.opensMenu;
        }
    }

    void rideLesson();
    void rideThroughStartStory();
    void rideAgainstFarBoss();
    void rideToLose();
    void continueForFree();
    void rideTogether();
    void rideRaid();

    // Watched in every frame on the way.
    bool rideUntil(const Condition& holds)
    {
        // The condition is asked before each frame, so the ride stops in the very frame in which
        // it holds, and a frame spent on an interruption is not ridden as well. It is asked again
        // at the end of each batch of up to 20 frames, so a condition that also steers the battle
        // must bear being called twice in a row.
        return waitUntil(
            [&] {
                for (int i = 0; i < 20 && !holds(); ++i) {
                    if (!interruptIfDue())
                        rider.rideFrame();
                }
                return holds();
            },
            4 * PATIENCE);
    }

    // Stopping at the result only once it is no longer due gives the interruption there its turn,
    // because the condition is asked before the interruption is tried.
    bool rideToTheEnd()
    {
        return rideUntil([&] { return !BikeScene::getRunning() || (isIn(Result) && !due.contains(Result)); })
            && desktop::leaveResult(*this) && waitUntil(isAtHomeOrMap);
    }
    // The scene may already be gone when a road nears its end, so it is looked up before its state
    // is read.
    bool isIn(BikeSceneState state) const { return BikeScene::getRunning() && scene().getSceneState() == state; }
    bool isFighting() const { return isIn(Idle) && state.enemyIsAlive(); }
    void beatEnemy() { state.dealsDamageToEnemy(state.getCurrentEnemy()->getHp(), false, 0); }

    // States of this road that are still to be tried, with the menu expected in each. The ride
    // functions also read it, to hold the battle where it is until a certain state has had its
    // interruption.
    std::map<BikeSceneState, std::optional<bool>> due;

private:
    bool interruptIfDue()
    {
        const engine::Ref running = BikeScene::getRunning();
        // Extracting the row before anything else happens means that a state is tried once, even
        // if the run enters it again later. The node is empty if no battle is running or if
        // nothing is due in its state.
        const auto row = running ? due.extract(running->getSceneState()) : decltype(due)::node_type();
        if (!row)
            return false;

        SCOPED_TRACE(fmt::format("state {} {}", int(row.key()), BikeScene::getStateTag(row.key())));
        running->willResignActive();
        const bool hasMenu = running->isPaused();
        EXPECT_EQ(hasMenu, row.mapped().value_or(hasMenu));
        // With the menu open, this press starts the count-down that leads back into the run.
        // Without a menu the key is pressed all the same, and the ride then shows whether the run
        // still goes on.
        back();
        if (!hasMenu)
            return true;
        back(); // stops the count-down again
        // Longer than the count-down, so a run that is still paused afterwards shows that the
        // second press did stop it.
        wait(4);
        EXPECT_TRUE(running->isPaused());
        EXPECT_EQ(running->getSceneState(), row.key());
        back();
        EXPECT_TRUE(waitUntil([&] { return !running->isPaused(); }));
        return true;
    }
};

void InterruptedRun::rideLesson()
{
    // Progress is set back on the server and in the client, both before the start, so that the two
    // agree.
    server.editPlayer([](server::Player& player) { player.info().set("tutorial_progress", 0); });
    UserData::getInstance()->setTutorialProgress(0);
    ASSERT_TRUE(start("999"));
    ASSERT_TRUE(rideToTheEnd());
    EXPECT_EQ(server.arrivals("quest/end").size(), 1u);
}

void InterruptedRun::rideThroughStartStory()
{
    UserSettings::setStoryReplay(true);
    ASSERT_TRUE(start("10103"));
    // Both states of this road come before the first fight, so the ride can stop there.
    ASSERT_TRUE(rideUntil([&] { return isFighting(); }));
}

// The Admiral comes close, strikes, and is driven off by rubble.
void InterruptedRun::rideAgainstFarBoss()
{
    ASSERT_TRUE(start("20605"));
    rider.usesSkills = false;
    ASSERT_TRUE(rideUntil([&] {
        // Outside a fight nothing is steered, and the ride ends once the result has been
        // interrupted.
        if (!isFighting())
            return isIn(Result) && !due.contains(Result);
        const auto enemy = state.getCurrentEnemy();
        // Keeps the party from losing while the battle is drawn out for the states still due.
        state.setHp(static_cast<float>(state.getMaxHp()));
        // The enemy is healed until the state wanted from its battle has been tried: AnimationUnit
        // in the earlier battles, ChangingToDistanceMode_MoveDown in the last one. From then on it
        // is beaten, which moves the run on.
        if (!state.isLastBattle() ? due.contains(AnimationUnit) : due.contains(ChangingToDistanceMode_MoveDown))
            enemy->setHp(enemy->getMaxHp());
        else
            beatEnemy();
        // The boss has to be close and to have had its own attack interrupted before it is driven
        // off. Since this is asked in every frame, the check for a running knockback keeps a
        // second one from starting on top of the first.
        if (state.isLastBattle() && enemy->getDistance() == 0 && !due.contains(AnimationEnemy)
            && due.contains(ChangingToDistanceMode_JumpUp) && !ride().isBeingKnockedBack()) {
            ride().beginKnockback(1);
            layers().background->prepareDistanceMode();
        }
        return false;
    }));
    // However often the run was interrupted, its end is reported once.
    EXPECT_EQ(server.arrivals("quest/end").size(), 1u);
}

// The party falls twice on this road: the first time it continues, the second time it gives up.
// That is why the server must see exactly one retry and one end.
void InterruptedRun::rideToLose()
{
    UserSettings::setStoryReplay(true);
    server.editPlayer([](server::Player& player) { player.open("quest_book", "b", "30103").set("a", "not_played"); });
    support::call("user_data");
    ASSERT_TRUE(start("30103"));
    ASSERT_TRUE(rideUntil([&] { return isFighting(); }));
    state.setHp(0);
    // Continuing is held back until the lose dialog has been interrupted, as the run leaves that
    // state with the answer.
    ASSERT_TRUE(rideUntil([&] { return isIn(LoseDialog) && !due.contains(LoseDialog); }));
    continueRun();
    ASSERT_TRUE(rideUntil([&] { return isFighting(); }));

    state.getCurrentEnemy()->setHp(0);
    // Queued by hand along with the HP of 0, so that the poison death plays without the enemy
    // having been poisoned.
    state.getActionQueue().pushEnemyPoisonDeadAction();
    ASSERT_TRUE(rideUntil([&] { return isFighting() && state.isLastBattle(); }));
    ASSERT_TRUE(lose());
    giveUp();
    ASSERT_TRUE(rideToTheEnd());
    EXPECT_EQ(server.arrivals("quest/retry").size(), 1u);
    EXPECT_EQ(server.arrivals("quest/end").size(), 1u);
}

void InterruptedRun::continueForFree()
{
    UserSettings::setStoryReplay(true);
    // These two steps don't interrupt anything, as that happens only within rideUntil. The states
    // of this road are therefore tried after the continue.
    ASSERT_TRUE(fight("30605") && lose());
    continueRun();
    ASSERT_TRUE(rideUntil([&] { return isFighting(); }));
    EXPECT_EQ(state.getContinueCount(), 1);
}

// The others would have to wait for a pause, so there is none.
void InterruptedRun::rideTogether()
{
    RelayPeer* guest = startAsHost();
    ASSERT_TRUE(guest && rideTogetherTo(WaitForBattle));
    // The guest is made ready only after this state has been tried, because the host could
    // otherwise ride on before its turn came.
    ASSERT_TRUE(rideUntil([&] { return !due.contains(WaitForBattle); }));
    makeReady(*guest);
    ASSERT_TRUE(rideTogetherTo(WaitForRemotePlayerQuestCleared));
    ASSERT_TRUE(rideUntil([&] { return due.empty(); }));
    room.settle();
    // The guest sends back the very event it got from the host, which lets the host's wait end. At
    // least one must have arrived by then, since front() needs an element.
    guest->send(RoomEvent::QUEST_END, guest->received(RoomEvent::QUEST_END).front());
    ASSERT_TRUE(rideToTheEnd());
}

void InterruptedRun::rideRaid()
{
    ASSERT_TRUE(startRaid() && rideTogetherTo(Idle));
    // One second short of the boss's limit, so that the time runs out soon and not after a whole
    // battle.
    state.setTotalPlayRaidLimitTime(RaidEnemyMaster::get("1")->getBattleTimeLimit() - 1.f);
    ASSERT_TRUE(rideUntil([&] { return isIn(LoseDialog); }));
}

}

TEST_P(InterruptedRun, GoesOnAfterTheBackgroundAndTheBackKey)
{
    switch (GetParam()) {
    case Road::LESSON: rideLesson(); break;
    case Road::START_STORY: rideThroughStartStory(); break;
    case Road::FAR_BOSS: rideAgainstFarBoss(); break;
    case Road::LOSS: rideToLose(); break;
    case Road::FREE_CONTINUE: continueForFree(); break;
    case Road::TOGETHER: rideTogether(); break;
    case Road::RAID: rideRaid(); break;
    }
    for (const auto& [state, opensMenu] : due)
        ADD_FAILURE() << "never in state " << int(state) << " " << BikeScene::getStateTag(state);
}

INSTANTIATE_TEST_SUITE_P(Interruption, InterruptedRun,
    testing::Values(
        Road::LESSON, Road::START_STORY, Road::FAR_BOSS, Road::LOSS, Road::FREE_CONTINUE, Road::TOGETHER, Road::RAID));

TEST(Interruption, IsTriedInEveryState)
{
    std::set<BikeSceneState> states;
    for (const Interruption& row : INTERRUPTIONS)
        EXPECT_TRUE(states.insert(row.state).second) << int(row.state);
    // The number of ContinueNovel serves as the count of states, which works while it is the last
    // one and the numbers have no gaps. A state added behind it must take its place here, or a
    // missing row for it goes unnoticed.
    EXPECT_EQ(states.size(), size_t(ContinueNovel)); // all but Unknown
}

TEST(Interruption, ARunDroppedAtRandomMomentsIsResumedAndReportedOnce)
{
    BattleScreen screen;
    ASSERT_TRUE(screen.start("10102"));
    screen.state.saveAndWait();
    // The fixed seed gives the same drop times whenever the test runs with the same standard
    // library.
    std::mt19937 chance(7);
    std::uniform_real_distribution<float> seconds(0.5f, 9);
    const auto isSending = [&] { return screen.scene().getSceneState() == BikeSceneState::SendingQuestCleared; };
    const auto diceOf = [](const std::string& run) {
        return LazyJSON::getStringByPath(json::parse(run).get(), "mt_state");
    };
    // rideUntil returns false when its time is up, and that is the moment of a drop. The run is
    // dropped up to six times, each after 0.5 to 9 seconds, or fewer if it gets to sending its
    // result first.
    for (int drops = 0; drops < 6 && !screen.rider.rideUntil(isSending, seconds(chance)); ++drops) {
        // Read from the saved run before resuming and compared with the live state afterwards, so
        // a generator seeded anew would show up.
        const std::string dice = diceOf(screen.state.load());
        ASSERT_TRUE(screen.resume());
        EXPECT_GT(screen.state.getHp(), 0);
        EXPECT_EQ(diceOf(screen.state.toString()), dice) << "a restart is a second throw";
    }
    EXPECT_EQ(screen.rider.ride(), Outcome::WON);
    EXPECT_EQ(screen.server.arrivals("quest/end").size(), 1u);
    EXPECT_EQ(screen.state.load(), "");
}
