/*
 * Plays shared quests and raids with the game as host or as guest, while RelayPeer objects stand
 * for the other riders. Through them a test decides when the others are ready, what they send and
 * when they leave. `rideTogetherTo` brings the scene to a given state, and the checks then look at
 * BikeState, at the events that a peer has received and at the requests that have reached the
 * server. Events travel through the room's relay, so `room.settle` comes before a look at what has
 * crossed it. Faults are scripted at the server before the request that is to meet them.
 */
#include "game/battle/hud/BikeHudLayer.h"
#include "game/battle/hud/BikeRemotePlayerNode.h"
#include "game/battle/ride/BikeActionController.h"
#include "game/battle/room/events/DamageReport.h"
#include "game/battle/room/raid/raidProperties.h"
#include "game/battle/rules/BattleResultManager.h"
#include "game/battle/rules/BikeQuest.h"
#include "game/battle/rules/buffs/BikeBuff.h"
#include "game/battle/rules/enemy/BikeEnemy.h"
#include "game/battle/rules/party/BikeUnit.h"
#include "game/master/raids/bosses/RaidEnemyMaster.h"
#include "game/master/skills/SkillComponentMaster.h"
#include "game/screens/multiplayer/MultiplayMatchingScene.h"
#include "tests/support/SharedBattle.h"
#include "tests/support/isAtHomeOrMap.h"

using namespace korvan;
using namespace support;
using enum BikeSceneState;

namespace {

// These runs begin without the room's screen, which notes the riders for the result: a notice takes its place.
bool leavesForHomeOrMap(SharedBattle& battle)
{
    // The comma lets only the second part decide, while the tap is tried at every check. So it
    // doesn't matter when the notice appears.
    return battle.waitUntil([&] { return battle.tapText("OK"), isAtHomeOrMap(); });
}

// Runs its tests once for each display size. As it derives from SharedBattle, they use that
// class's members directly.
class SharedRun : public testing::TestWithParam<engine::Size>, protected SharedBattle {
protected:
    SharedRun()
        : SharedBattle(GetParam())
    {
    }
};

}

TEST_P(SharedRun, TwoRidersWaitForOneAnotherFromTheFirstBattleToTheEnd)
{
    RelayPeer* joined = startAsHost();
    ASSERT_TRUE(joined);
    RelayPeer& guest = *joined;
    // The guest hasn't been made ready yet, so the host can get no further than this state.
    ASSERT_TRUE(rideTogetherTo(WaitForBattle));
    room.settle();
    EXPECT_EQ(guest.received(RoomEvent::READY_FOR_BATTLE).size(), 1u);
    const engine::Node* notice = findText("Waiting for the other riders");
    ASSERT_TRUE(notice);
    // The node is there before it can be seen, and its box has no width until then. So one pointer
    // serves for both checks, the hidden notice and the shown one.
    const auto isSeen = [notice] { return notice->getWorldBoundingBox().size.width > 0; };
    EXPECT_FALSE(isSeen()) << "It would flash up where they are close behind";
    tap({ 300, 300 });
    EXPECT_EQ(ride().getRideState(), RideState::OnGround) << "It takes the touches already";
    EXPECT_TRUE(waitUntil(isSeen));
    makeReady(guest);
    ASSERT_TRUE(rideTogetherTo(Idle));

    // Neither the back key nor the loss of the focus may pause a shared ride, since the others'
    // ride wouldn't stop with it.
    back();
    scene().willResignActive();
    EXPECT_FALSE(scene().isPaused());
    ASSERT_TRUE(lose());
    continueRun();
    // The run goes on in the same battle once the HP are back, so the ride must not be driven
    // further before that.
    ASSERT_TRUE(waitUntil([&] { return state.getHp() > 0; }));
    ASSERT_TRUE(rideTogetherTo(AnimationUnit));
    wait(0.5f);
    savePicture("battle-shared");

    ASSERT_TRUE(rideTogetherTo(WaitForRemotePlayerQuestCleared));
    room.settle();
    EXPECT_FALSE(guest.received(RoomEvent::PLAYER_DATA).empty());
    EXPECT_EQ(guest.received(RoomEvent::TOP_INFO).size(), 2u);
    ASSERT_EQ(guest.received(RoomEvent::QUEST_END).size(), 1u);
    // The host's own message is sent back to it as the guest's. It tells the host that its partner
    // has finished too, which is what the scene is waiting for in this state. The size is asserted
    // first because `front` needs an entry.
    guest.send(RoomEvent::QUEST_END, guest.received(RoomEvent::QUEST_END).front());
    ASSERT_TRUE(leavesForHomeOrMap(*this));
    EXPECT_EQ(server.arrivals("multi/quest/end").size(), 1u);
    EXPECT_FALSE(room.game.isInRoom());
}

TEST_P(SharedRun, AWinThatGoesUnansweredIsKeptNowhereAndSaysSo)
{
    // The unanswered request will show in the log, so its name is allowed there beforehand.
    allowInLog("multi/quest/end");
    RelayPeer* guest = startAsHost();
    ASSERT_TRUE(guest);
    makeReady(*guest);
    // The fault holds for one request only, so the report that follows the player's "Yes" gets
    // through.
    server.script("multi/quest/end", fault::noAnswer(), 1);
    ASSERT_TRUE(rideTogetherTo(SendingQuestCleared));
    ASSERT_TRUE(waitForText("your run is lost"));
    wait(0.3f);
    savePicture("battle-shared-retry");
    // The warning has to be true: nothing is saved from which this run could be taken up later.
    EXPECT_EQ(state.load(), "");
    ASSERT_TRUE(answer("dialog_retry_or_lose_run", "Yes"));
    ASSERT_TRUE(rideTogetherTo(WaitForRemotePlayerQuestCleared));
}

// The title, to which a maintenance leads elsewhere, would lose it.
TEST_P(SharedRun, AWinThatMeetsAMaintenanceCanBeReportedAfterIt)
{
    RelayPeer* guest = startAsHost();
    ASSERT_TRUE(guest);
    makeReady(*guest);
    server.script("multi/quest/end", fault::maintenance(), 1);
    ASSERT_TRUE(rideTogetherTo(SendingQuestCleared));
    ASSERT_TRUE(answer("battle_closed_loses_run", "Yes"));
    // This state comes only after the report, so reaching it shows that the second attempt was
    // taken.
    ASSERT_TRUE(rideTogetherTo(WaitForRemotePlayerQuestCleared));
}

TEST_P(SharedRun, AWinThatIsRefusedForNoReasonThatTheGameKnowsCanBeReportedAgain)
{
    RelayPeer* guest = startAsHost();
    ASSERT_TRUE(guest);
    makeReady(*guest);
    server.script("multi/quest/end", fault::error(10100102), 1);
    ASSERT_TRUE(rideTogetherTo(SendingQuestCleared));
    // Two dialogs follow one another: the first only names the error, and the second, which
    // repeats the code, offers to report the win again.
    ASSERT_TRUE(answer("error 10100102"));
    ASSERT_TRUE(waitForText("your run is lost"));
    wait(0.3f);
    savePicture("battle-shared-refused");
    ASSERT_TRUE(answer("code 10100102", "Yes"));
    ASSERT_TRUE(rideTogetherTo(WaitForRemotePlayerQuestCleared));
}

TEST_P(SharedRun, ARaidsTimeRunsOutUnderThePauseMenuAndItsLastStateIsReported)
{
    ASSERT_TRUE(startRaid());
    ASSERT_TRUE(rideTogetherTo(Idle));
    savePicture("battle-raid");
    back();
    // A raid can be paused, unlike the shared quest above, but its clock has to run on under the
    // menu.
    ASSERT_TRUE(scene().isPaused());
    // The time already played is set to one second short of the boss's limit, so that the raid
    // ends shortly after while the menu is still open.
    state.setTotalPlayRaidLimitTime(RaidEnemyMaster::get("1")->getBattleTimeLimit() - 1.f);
    ASSERT_TRUE(waitForState(RaidTimeUp));
    EXPECT_FALSE(scene().isPaused());
    wait(1.5f);
    savePicture("battle-raid-time-up");

    ASSERT_TRUE(waitForState(LoseDialog));
    // No handler means that the dialog offers no way to ride on, as there is no time left for it.
    EXPECT_FALSE(loseScreen()->onContinue);
    allowInLog("raidEventSceneAfterBattle");
    giveUp();
    // Either sign will do: the battle scene is gone, or the trail says that the way home was
    // taken.
    ASSERT_TRUE(waitUntil([&] { return !BikeScene::getRunning() || trail == "returnToHome"; }));
    EXPECT_EQ(server.arrivals("quest/raid_snapshot").size(), 1u);
    EXPECT_EQ(server.arrivals("quest/end").at(0).status, 200);
    EXPECT_EQ(state.load(), "");
}

TEST_P(SharedRun, AGuestAsksItsHostForEachHitAndFollowsItThroughTheQuest)
{
    RelayPeer* host = startAsGuest();
    ASSERT_TRUE(host);
    makeReady(*host);
    ASSERT_TRUE(rideTogetherTo(AnimationUnit));
    savePicture("battle-guest");
    ASSERT_TRUE(rideTogetherTo(Idle));
    EXPECT_FALSE(host->received(RoomEvent::DAMAGE_REQUEST).empty());

    for (int battle = 0; battle < std::ssize(state.getQuest()->getEnemies()); ++battle) {
        // The count of battles and the scene have to agree, since the next enemy's number may be
        // there before the scene is idle again.
        ASSERT_TRUE(waitUntil([&] { return state.getBattleCount() == battle && rideTogetherTo(Idle); }));
        // The enemy is declared dead by the number of its battle, counted from 0. After that the
        // guest must hold it for dead on the host's word, without a last blow of its own.
        host->send(RoomEvent::ENEMY_DEAD, { { "ad", battle }, { "cf", 0 } });
        room.settle();
        EXPECT_FALSE(state.enemyIsAlive());
    }
    ASSERT_TRUE(rideTogetherTo(WaitForRemotePlayerQuestCleared));
    room.settle();
    host->send(RoomEvent::QUEST_END, host->received(RoomEvent::QUEST_END).front());
    ASSERT_TRUE(leavesForHomeOrMap(*this));
    EXPECT_EQ(server.arrivals("multi/quest/end").at(0).status, 200);
}

TEST_P(SharedRun, ARaidThatAFriendHasOpenedIsJoinedAsItStandsAndWon)
{
    constexpr int HP_LEFT = 5000;
    RelayPeer& host = room.connectPeer();
    // The friend's room has to stand before the raid is started, for its properties are what the
    // game is to find there.
    host.create("r1", { .isVisible = false, .properties = raidProperties::write({ .hp = HP_LEFT }, {}) });
    ASSERT_TRUE(startRaid({}));
    // These are the HP from the room's properties, not the full HP with which a new raid would
    // begin.
    EXPECT_EQ(state.getCurrentEnemy()->getHp(), HP_LEFT);
    ASSERT_TRUE(rideTogetherTo(Idle));
    savePicture("battle-raid-joined");

    allowInLog("raidEventSceneAfterBattle");
    // One blow of exactly the HP that are left ends the raid, which spares the test a long fight.
    state.dealsDamageToEnemy(HP_LEFT, false, 0);
    ASSERT_TRUE(rideTogetherTo(Result));
    ASSERT_TRUE(waitUntil([&] { return !BikeScene::getRunning() || trail == "returnToHome"; }));
    EXPECT_EQ(server.arrivals("quest/end").at(0).status, 200);
    EXPECT_FALSE(room.game.isInRoom());
}

TEST_P(SharedRun, ARaidWhoseRoomHasClosedIsOpenedAgainWhereItStood)
{
    const std::string friendId = server.addPlayer();
    // This is what the raid had come to before its room closed: the boss at 4000 HP and a friend
    // with a score of 70. Both must be found again in the new room, and the game is its master
    // now.
    ASSERT_TRUE(startRaid({ .enemyData = { .hp = 4000 }, .playerData = { { friendId, { friendId, "Fern", 70 } } } }));
    EXPECT_EQ(state.getCurrentEnemy()->getHp(), 4000);
    EXPECT_TRUE(room.game.isRoomMaster());
    EXPECT_EQ(room.game.getRoomPropertyPlayerData().at(friendId).score, 70);
}

TEST(SharedPhases, WhoeverHasFallenMayRideOnUntilTheOthersHaveWon)
{
    SharedBattle run;
    RelayPeer* guest = run.startAsHost("30605");
    ASSERT_TRUE(guest);
    run.makeReady(*guest);
    ASSERT_TRUE(run.rideTogetherTo(Idle));
    // INT_MAX is as much as an int can hold, so the enemy falls whatever its HP are.
    run.state.dealsDamageToEnemy(INT_MAX, false, 0);
    ASSERT_TRUE(run.rideTogetherTo(BossWarning));
    ASSERT_TRUE(run.rideTogetherTo(Idle));
    ASSERT_TRUE(run.lose());

    // The phases count down. After the blow for phase 2 the others still have one before them, so
    // the offer to ride on must stand; after the blow for phase 1 they have won, and it must be
    // gone.
    for (const int phase : { 2, 1 }) {
        run.state.dealsDamageToEnemy(INT_MAX, true, phase);
        run.wait(3);
        EXPECT_EQ(run.shows("Ride on"), phase > 1) << phase;
    }
}

TEST(SharedRaid, IsJoinedAsItStandsWhenAnotherRiderHasMadeItsRoomInTheSameMoment)
{
    SharedBattle run;
    // The room's name is taken already when the game starts its raid. The game then has to enter
    // as a guest, with the 4000 HP it finds, instead of becoming the master of a room of its own.
    run.room.connectPeer().create(
        "r1", { .isVisible = false, .properties = raidProperties::write({ .hp = 4000 }, {}) });
    ASSERT_TRUE(run.startRaid());
    EXPECT_EQ(run.state.getCurrentEnemy()->getHp(), 4000);
    EXPECT_FALSE(run.room.game.isRoomMaster());
}

TEST(SharedRaid, WhoseEndTheServerNoLongerTakesLeadsHome)
{
    SharedBattle run;
    ASSERT_TRUE(run.startRaid() && run.rideTogetherTo(Idle));
    run.state.setTotalPlayRaidLimitTime(static_cast<float>(RaidEnemyMaster::get("1")->getBattleTimeLimit()));
    ASSERT_TRUE(run.waitForState(LoseDialog));
    // The error is scripted once the dialog is up, so that it meets the report which giving up
    // sends.
    run.server.script("quest/end", fault::error(10650113), 1);
    run.giveUp();
    ASSERT_TRUE(run.answer("api_raid_battle_limit_is_already_expired"));
    EXPECT_TRUE(run.waitUntil([&] { return run.trail == "returnToHome"; }));
}

// Both have struck at once, so the word of the one reaches the other when it is too late for this strike.
TEST(SharedStrike, WaitsForAllRidersAlsoAfterOneInWhichTwoEndedTheWait)
{
    SharedBattle run;
    RelayPeer* guest = run.startAsHost();
    ASSERT_TRUE(guest);
    run.makeReady(*guest);
    ASSERT_TRUE(run.rideTogetherTo(Idle));
    // Reports the guest's party to the game. Between two calls only the waiting changes, while the
    // HP stay at 5400 of 6000.
    const auto reportGuest = [&](bool isWaiting) {
        run.room.sendParty(*guest, { .hp = 5400, .maxHp = 6000, .isWaitingEnemyAttack = isWaiting });
    };
    // The guest is waiting already, so the strike can begin as soon as this rider is due as well.
    reportGuest(true);
    ASSERT_TRUE(run.rideTogetherTo(AnimationEnemy));
    // This comes when the strike has begun, so there is no wait left for it to end. It must not be
    // kept and used up on the next strike, which has to wait for the guest again.
    guest->send(RoomEvent::END_WAITING_ENEMY_ATTACK);
    reportGuest(false);
    run.room.settle();

    ASSERT_TRUE(run.rideTogetherTo(Idle));
    // The enemy is healed at each check, so that it can't fall before its next strike. The ride
    // stops at the wait or at a strike without one, and the check below tells which of the two it
    // was.
    ASSERT_TRUE(run.rider.rideUntil([&] {
        run.state.getCurrentEnemy()->setHp(run.state.getCurrentEnemy()->getMaxHp());
        return run.state.getIsWaitingEnemyAttack() || run.scene().getSceneState() == AnimationEnemy;
    }));
    EXPECT_TRUE(run.state.getIsWaitingEnemyAttack());
}

TEST(SharedStrike, IsWaitedForNoMoreWhenTheEnemyFallsBeforeIt)
{
    SharedBattle run;
    RelayPeer* guest = run.startAsHost();
    ASSERT_TRUE(guest);
    run.makeReady(*guest);
    ASSERT_TRUE(run.rideTogetherTo(Idle));
    ASSERT_TRUE(run.rider.rideUntil([&] {
        run.state.getCurrentEnemy()->setHp(run.state.getCurrentEnemy()->getMaxHp());
        return run.state.getIsWaitingEnemyAttack();
    }));
    // With the healing over and the HP at 0, the enemy falls in the midst of the wait for its
    // strike.
    run.state.getCurrentEnemy()->setHp(0);
    // Battles are counted from 0, so 1 is the next enemy. The wait for the fallen one's strike
    // must not pass on to it.
    ASSERT_TRUE(run.rider.rideUntil([&] { return run.state.getBattleCount() == 1; }));
    EXPECT_FALSE(run.state.getIsWaitingEnemyAttack());
}

// The others have ended the wait while this rider struck the boss down.
TEST(SharedStrike, IsNotWaitedForAnewWhereABossChangesInItsStead)
{
    SharedBattle run;
    RelayPeer* guest = run.startAsHost("30605");
    ASSERT_TRUE(guest);
    run.makeReady(*guest);
    ASSERT_TRUE(run.rideTogetherTo(Idle));
    run.state.getCurrentEnemy()->setHp(0);
    ASSERT_TRUE(run.rider.rideUntil([&] { return run.state.getBattleCount() == 1; }));
    // The boss is kept alive until two things come together: this rider waits for its strike, and
    // a unit's attack is still being shown.
    ASSERT_TRUE(run.rider.rideUntil([&] {
        run.state.getCurrentEnemy()->setHp(run.state.getCurrentEnemy()->getMaxHp());
        return run.state.getIsWaitingEnemyAttack() && run.scene().getSceneState() == AnimationUnit;
    }));
    // Exactly the HP that are left are dealt, so the boss is struck down during the unit's attack.
    // Only then does the guest's word arrive that the wait is over.
    run.state.dealsDamageToEnemy(run.state.getCurrentEnemy()->getHp(), false, 0);
    guest->send(RoomEvent::END_WAITING_ENEMY_ATTACK);
    run.room.settle();
    ASSERT_TRUE(run.rider.rideUntil([&] { return run.scene().getSceneState() != AnimationUnit; }));
    // The strike must follow within the short limit of 1. The guest sends nothing more, so a
    // second wait for it would overrun that.
    EXPECT_TRUE(run.rider.rideUntil([&] { return run.scene().getSceneState() == AnimationEnemy; }, 1));
}

TEST(HitsThatAreCutShort, ReachTheRoomWhenASkillInterruptsATripledAttack)
{
    SharedBattle run;
    RelayPeer* guest = run.startAsHost();
    ASSERT_TRUE(guest);
    run.makeReady(*guest);
    ASSERT_TRUE(run.rideTogetherTo(Idle));
    run.state.addBuff(BikeBuff::createBikeBuffByUnit(1, SkillComponentMaster::get("7001"), 1, -1, false, true, false));
    const int before = run.state.getTotalDamage();
    run.state.getActionQueue().pushNormalAttack(run.state.getUnits()[1]);
    // As soon as the first damage of the attack counts, the skill is queued behind it, so that it
    // comes while hits are still outstanding.
    ASSERT_TRUE(run.waitUntil([&] { return run.state.getTotalDamage() > before; }));
    run.state.getActionQueue().pushSpSkillAction(run.state.getUnits()[2]);
    ASSERT_TRUE(run.playActions());

    run.room.settle();
    int reported = 0;
    for (const auto& hit : guest->received(RoomEvent::DAMAGE))
        reported += DamageReport::read(hit).damage;
    // The damage told to the guest must add up to the host's own total. A hit that was counted
    // here but lost with the cut animation would make the sum too small.
    EXPECT_EQ(reported, run.state.getTotalDamage());
}

TEST(HitsThatAreCutShort, CountInARaidWhoseRideEndsInABarrage)
{
    for (const bool isTimeUp : { true, false }) {
        SharedBattle run;
        ASSERT_TRUE(run.startRaid() && run.rideTogetherTo(Idle));
        const auto& leader = run.state.getLeaderUnit();
        // The leader's own skill is replaced by 109 before it is queued, so the barrage doesn't
        // depend on the party.
        ASSERT_TRUE(leader->applyStatePatchJson(json::object({ { "currentSkillMasterId", "109" } }).get()));
        run.state.getActionQueue().pushSpSkillAction(leader);
        ASSERT_TRUE(run.waitUntil([&] { return run.state.getRaidScore() > 0; }));
        // The ride can end amid the hits in two ways, by the clock or by the rider's own retreat,
        // and neither may lose any of them.
        if (isTimeUp) {
            run.state.setTotalPlayRaidLimitTime(static_cast<float>(RaidEnemyMaster::get("1")->getBattleTimeLimit()));
            ASSERT_TRUE(run.waitForState(LoseDialog));
        } else {
            run.scene().retire();
        }
        // The score map must have caught up with the rider's own score, including the hits that
        // were still to come when the ride stopped.
        EXPECT_EQ(run.state.getRaidScoreMap().begin()->second.score, run.state.getRaidScore()) << isTimeUp;
    }
}

TEST(SharedRunOfThree, ShowsAtARidersPanelWhatTheyUseAlsoOnceAnotherHasLeft)
{
    constexpr int SKILL_MARK = 28;
    SharedBattle run;
    RelayPeer* first = run.startAsHost("20001", 2);
    ASSERT_TRUE(first);
    for (RelayPeer& peer : run.room.getPeers())
        run.makeReady(peer);
    ASSERT_TRUE(run.rideTogetherTo(Idle));
    // The first guest goes, so the other moves up in the list of remote riders. A panel that was
    // looked up by the old position would now be the wrong one.
    first->client.disconnect();
    ASSERT_TRUE(run.waitUntil([&] { return run.room.game.getRemotePlayers().size() == 1; }));

    run.room.getPeers().back().send(
        RoomEvent::DAMAGE_REQUEST, DamageReport{ .damage = 7, .unitIndex = 0, .skillId = "101" }.write());
    run.room.settle();
    run.step();
    // The last peer is the one who has stayed, and the last panel has to be theirs. The mark must
    // show there, though the skill was used after the other had left.
    auto* panel = run.findFront<BikeHudLayer>()->getRemotePlayerNodes().back();
    EXPECT_TRUE(run.find({ SKILL_MARK }, panel)->isVisibleInTree());
}

TEST(SharedRunFromTheLobby, LeadsBackThereWhenItIsLost)
{
    SharedBattle run;
    // This has to be set before the loss, as it decides that giving up leads to the matching scene
    // and not home.
    BattleResultManager::getInstance()->setIsMultiplayLobby(true);
    RelayPeer* guest = run.startAsHost();
    ASSERT_TRUE(guest);
    run.makeReady(*guest);
    ASSERT_TRUE(run.rideTogetherTo(Idle));
    ASSERT_TRUE(run.lose());
    run.giveUp();
    EXPECT_TRUE(run.waitUntil(engine::runningSceneAs<MultiplayMatchingScene>));
}

INSTANTIATE_TEST_SUITE_P(Displays, SharedRun, testing::Values(NORMAL_DISPLAY, WIDE_DISPLAY),
    [](const auto& info) { return info.param == NORMAL_DISPLAY ? "Normal" : "Wide"; });

namespace {

// Whose company goes, when, and how.
struct Loss {
    const char* name;
    // Whether the game itself is the host; its partner then joins as the guest.
    bool isHost;
    // The state up to which both ride together before the connection is cut.
    BikeSceneState moment;
    // If set, the relay goes down for all instead of the partner leaving alone.
    bool takesRelay = false;
};

// The names become parts of the tests' names, so they must differ and consist of letters and
// digits.
const Loss LOSSES[] = {
    { "AGuestInACutIn", true, AnimationUnit },
    { "AGuestAtTheLastHit", true, WinBeforeAnimation },
    { "AGuestBeforeTheResult", true, WaitForRemotePlayerQuestCleared },
    { "TheHostInACutIn", false, AnimationUnit },
    { "TheHostAtTheLastHit", false, WinBeforeAnimation },
    { "TheHostBeforeTheResult", false, WaitForRemotePlayerQuestCleared },
    { "TheRelayInACutIn", false, AnimationUnit, true },
    { "TheRelayBeforeTheResult", true, WaitForRemotePlayerQuestCleared, true },
};

class LostCompany : public testing::TestWithParam<Loss>, protected SharedBattle {};

}

TEST_P(LostCompany, LeavesTheOtherRidingOnToTheEnd)
{
    const Loss& loss = GetParam();
    RelayPeer* partner = loss.isHost ? startAsHost() : startAsGuest();
    ASSERT_TRUE(partner);
    makeReady(*partner);
    ASSERT_TRUE(rideTogetherTo(loss.moment));
    if (loss.takesRelay)
        room.loseRelay();
    else
        partner->client.disconnect();
    // The partner can't send its end of the quest any more, so the scene has to get past each of
    // its waits without it.
    ASSERT_TRUE(rideTogetherTo(Result));
    ASSERT_TRUE(leavesForHomeOrMap(*this));
    // The loss must not cost the win its report, nor cause it to be sent twice.
    ASSERT_EQ(server.arrivals("multi/quest/end").size(), 1u);
    EXPECT_EQ(server.arrivals("multi/quest/end").front().status, 200);
}

INSTANTIATE_TEST_SUITE_P(
    Losses, LostCompany, testing::ValuesIn(LOSSES), [](const auto& info) { return std::string(info.param.name); });
