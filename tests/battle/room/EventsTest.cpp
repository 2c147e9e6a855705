/*
 * Checks the room events on both sides of the wire: which keys the game sends, and what it does
 * when a peer sends the same payload back. The table from getCases drives the main test, in which
 * sitDown builds a fresh battle and room for each half of a case. The later tests reuse sitDown
 * for rules that need several messages, such as confirming a hit, counting in steps or closing
 * gaps in a deck. The last one checks a remote player's skill lock without a room.
 */
#include "tests/battle/room/RoomGame.h"

#include "game/battle/room/raid/RaidDebuff.h"
#include "game/battle/rules/BattleResultManager.h"
#include "game/battle/rules/actions/BikeBattleAction.h"
#include "game/battle/rules/buffs/BikeBuff.h"
#include "game/battle/rules/party/BikeAf.h"
#include "game/battle/rules/party/BikeUnit.h"
#include "game/battle/scene/shared/roomReports.h"
#include "game/master/owned/Unit2.h"
#include "game/master/owned/UnitAbility.h"
#include "game/userdata/bikes/BikeBox.h"
#include "game/userdata/units/Artifact.h"
#include "tests/support/Masters.h"

#include <fmt/ranges.h>

namespace {

using namespace korvan;
using enum RoomEvent;
using support::RelayPeer;

class RoomEvents : public RoomGame {
protected:
    // The order matters: the two seats of a pair differ in the lowest bit alone, so that sender ^
    // 1 gives the opposite seat. GUEST (1) becomes MASTER (0), and RAID_GUEST (3) becomes
    // RAID_MASTER (2).
    enum Who { MASTER, GUEST, RAID_MASTER, RAID_GUEST };

    // The game sends an event to a peer. Then, with the seats changed, a peer says the same to the game.
    struct Case {
        RoomEvent event;
        // The seat of the game while it sends. For the way back the game takes the other seat of
        // the pair.
        Who sender;
        std::function<void()> send;
        std::string keys; // on the wire; "..." at the end stands for more
        // The exact text that heard() must give after the way back; empty when the event may call
        // nothing. Player numbers in it are the peer's: 2 when it speaks as a guest, 1 when it
        // speaks as the master.
        std::string callbacks;
        // Checked once the replayed event has settled. The default suits events that show
        // themselves in their callbacks alone.
        std::function<bool()> hasEffect = [] { return true; };
    };

    // The peer has the player's own user id, so that what is meant for the one suits the other.
    RelayPeer& sitDown(Who who)
    {
        const bool isRaid = who == RAID_MASTER || who == RAID_GUEST;
        // The battle comes before the room, because hosting a raid needs its quest.
        const auto quest = startBattle(isRaid);
        // Each seating starts again from 100, so the effects can be stated as differences: a hit
        // of 30 must leave 70, whatever the case before it did.
        enemy().setHp(HP);
        game.setIsRaid(isRaid);
        room.restartRelay();
        if (who == MASTER)
            room.host();
        if (who == RAID_MASTER)
            room.hostRaid(quest);
        // As a guest the game joins a room in which the peer is already the master. In both master
        // seats the room exists by now and the peer is added to it.
        RelayPeer& peer = who == GUEST ? room.joinAsGuest(ownId(), UNITS)
            : who == RAID_GUEST        ? room.joinRaid(RAID_ID, HP)
                                       : room.addPeer(ownId(), UNITS);
        listen();
        // The result is dropped on purpose: callbacks from the seating itself must not be counted
        // among those of the case.
        heard();
        return peer;
    }

    // The first remote player, which is the peer from sitDown as long as a test seats it before
    // others.
    PhotonRemotePlayer& other() const { return *game.getRemotePlayers().at(0); }
    std::vector<Case> getCases();

    static constexpr int HP = 100;
    const std::vector<std::string> UNITS = { "21", "2" };
};

std::vector<RoomEvents::Case> RoomEvents::getCases()
{
    // This must stay a reference. The lambdas capture it and run after this function has returned,
    // which is fine for a reference to the singleton but would leave them with a dead local if it
    // were a copy.
    const auto& result = *BattleResultManager::getInstance();
    return {
        { USER_DATA, GUEST, [&] { game.sendMyUserData(); }, "bikeMainPartsLevel bikeMainPartsMasterId ...", "changed",
            [&] {
                const auto& leader = *other().getBikeUnit(0)->getUnit();
                return other().name == "Rider" && other().bikeBox && other().getBikeUnit(4)->getPlayerNr() == 2
                    && leader.getLevel() == 10 && leader.getAbilities().at(0)->getAbilityMasterId() == "2";
            } },
        { BREAK_UP_ROOM, MASTER, [&] { game.breakUpRoom(); }, "", "closed", [&] { return !game.isInRoom(); } },
        { START_QUEST, MASTER, [&] { game.sendStartQuest("2", "2", "2001", "20001", 3, nullptr); }, "a b c d e f g h i",
            fmt::format(R"(start(20001,3,{{"{}":{{}}}}))", ownId()) },
        { READY_FOR_BATTLE, GUEST, [&] { game.sendReadyForBattle(0); }, "ad", "",
            [&] { return game.allRemotePlayersReadyForBattle(0) && !game.allRemotePlayersReadyForBattle(1); } },
        { READING_NOVEL, GUEST, [&] { game.sendReadingNovel(true); }, "ae", "",
            [&] { return game.isReadingNovelFromRemotePlayers(); } },
        { READY_FOR_ROOM, GUEST, [&] { game.sendReadyForRoom(true); }, "z", "changed",
            [&] { return other().isReadyOnRoom; } },
        { ORGANIZATION_FOR_ROOM, GUEST, [&] { game.sendOrganizationForRoom(true); }, "aa", "changed",
            [&] { return other().isOrganizationOnRoom; } },
        { STAMP_ON_ROOM, GUEST, [&] { game.sendStampOnRoom("1"); }, "j", "roomStamp(1,2,2)" },
        { STAMP_ON_BIKE_SCENE, MASTER, [&] { game.sendStampOnBikeScene("2"); }, "j", "battleStamp(2,1,1)" },
        { STAMP_ON_RESULT, GUEST, [&] { game.sendStampOnResult("3"); }, "j", "resultStamp(3,2,2)" },
        { BIKE_BALOON_INFO, GUEST, [&] { game.sendBikeBaloonInfo(1, -1, GENERATING_SKILL, false, true, false, true); },
            "ak au av aw ax ay az", "balloon(2,1,-1,9003,false,true,false,true)",
            [&] { return other().getBikeAf(0) && other().getBikeAf(0)->getIsGenerateAf(); } },
        { ROOM_PUBLIC, MASTER, [&] { game.setRoomIsPublic(false); }, "", "public" },
        { PLAYER_DATA, GUEST,
            [&] {
                // The numbers 1 to 8 are all different, so two fields swapped on the way would
                // show in the comparison below.
                game.sendPlayerData(1, 2, 3, 4, 5, true, false, { RaidDebuff{ DELAY, 1 }.createBuff() },
                    { { 6, SkillState::CHARGING } }, { 7 }, 8, MaxChainLimitType::RAISED, 0.5f);
            },
            "af ag am an ao ap aq ar as at bi bk lmh usw", "",
            [&] {
                const auto& it = other();
                return std::tuple(it.hp, it.maxHp, it.limitedMaxHp, it.chainCount, it.totalDamage, it.isFever,
                           it.skillWaitCounts.at(0), it.afRemainingCounts.at(0), it.totalPlayTime, it.soulGaugeRatio)
                    == std::tuple(1, 2, 3, 4, 5, true, 6, 7, 8.f, 0.5f)
                    && it.buffs.at(0).skillComponentType == 4005 && it.skillWaitStates.at(0) == SkillState::CHARGING
                    && it.maxChainLimitType == MaxChainLimitType::RAISED;
            } },
        { DAMAGE_REQUEST, GUEST,
            [&] {
                // The battle count travels with the hit. The way back takes place in another
                // battle, begun in the same way, and the hit takes its 30 only if the counts agree
                // there.
                game.sendDealsDamageToEnemyRequest(
                    DamageType::ATTACK, 30, true, 1, -1, battle.getBattleCount(), "101", 0, 0);
            },
            "ad ah ai aj ak au av bx by bz cf", "damage(30,true,2,1,-1,101)",
            [&] { return enemy().getHp() == HP - 30; } },
        { DAMAGE, MASTER,
            [&] {
                // Unlike the request, the master's form carries "ba", the number of the attacker,
                // and has no "bx" or "by".
                game.sendDealsDamageToEnemyFromRoomMaster(
                    DamageType::DEBUFF, 40, false, -1, 2, battle.getBattleCount(), "", 0);
            },
            "ad ah ai aj ak au av ba bz cf", "", [&] { return enemy().getHp() == HP - 40; } },
        { HEAL_REQUEST, GUEST, [&] { game.sendDealsHealToEnemyRequest(9, battle.getPhaseNum()); }, "al cf", "heal(9)",
            [&] { return enemy().getHp() == HP + 9; } },
        { HEAL, MASTER, [&] { game.sendDealsHealToEnemyFromRoomMaster(8, battle.getPhaseNum()); }, "al ba cf",
            "heal(8)", [&] { return enemy().getHp() == HP + 8; } },
        { ENEMY_DEAD, GUEST, [&] { game.sendEnemyDead(battle.getBattleCount(), 0); }, "ad cf", "",
            [&] {
                return !battle.enemyIsAlive() && battle.getIsForceEnemyDead()
                    && battle.getActionQueue().hasAnyEnemyAction();
            } },
        { QUEUE_SKILL, GUEST, [&] { game.sendQueueSkill(1, { 0 }, { { 0, 77 } }, false); }, "az bb bc bj", "",
            [&] { return battle.getActionQueue().getPlayableSpecialSkillAction() != nullptr; } },
        { QUEST_END, GUEST, [&] { game.sendQuestEndInfo("[]", 2, 120, true); }, "bd be bf bg", "",
            [&] {
                return game.allRemotePlayersFinishedQuestEndApi() && result.getMultiScores().at(0)->chainCount == 120;
            } },
        { END_WAITING_ENEMY_ATTACK, MASTER, [&] { game.sendEndWaitingEnemyAttack(); }, "", "",
            [&] { return battle.getWaitingEnemyAttackTime() == 1000; } },
        { TOP_INFO, GUEST, [&] { game.sendTopInfo(TopInfoType::CONTINUE); }, "bh", "info(2,1)" },
        { TRANSFORMATION, GUEST, [&] { game.sendTransformation(0, true); }, "az bb", "",
            [&] { return other().getBikeUnit(0)->getUnit()->getUnitMasterId() == "22"; } },
        { RAID_DEBUFF, RAID_GUEST,
            [&] {
                game.sendRaidDebuff(
                    0, -1, DELAY, 1, SkillComponentType::DEBUFF_DELAY, SkillPeriodType::SECOND, 10, 55, "Wait");
            },
            "br bs bt bu bv bx by bz", "raid(Rider uses Wait!,1)",
            [&] {
                // The peer shares the player's user id, so the 55 points that it sends are found
                // again as the game's own raid score.
                return enemy().haveBuff(SkillComponentType::DEBUFF_DELAY) && enemy().getIsWaitChanged()
                    && game.getRoomPropertyEnemyData().debuffs.size() == 1 && game.getSelfRaidScore() == 55;
            } },
        { RAID_ACTIVITY, RAID_GUEST, [&] { game.sendJoinRaidActivity(); }, "ca",
            "raid(Rider has joined the battle,0)" },
        { RAID_INITIALIZE_SCORE, RAID_GUEST, [&] { game.sendInitializeRaidScore(); }, "bx by", "",
            [&] { return game.getRoomPropertyPlayerData().at(ownId()).userName == "Rider"; } },
    };
}

// Joins the keys in the order in which the table lists them, such as "al cf", so a case fixes
// their order too. A key that is not a string throws here and fails the test.
std::string keysOf(const relay::Hashtable& payload)
{
    std::vector<std::string> keys;
    for (const auto& entry : payload.getEntries())
        keys.push_back(std::get<std::string>(entry.key));
    return fmt::to_string(fmt::join(keys, " "));
}

}

// Each case runs twice through sitDown. First the game sends and the peer's copy gives the
// payload; then the seats are swapped and the peer sends that very payload to the game. Both
// halves thus rest on one wire format, and neither can drift from the other unnoticed.
TEST_F(RoomEvents, AllTwentySixGoFromTheirSendersToTheirReceivers)
{
    // START_QUEST needs this answer. Its expected callback shows the entry under the player's id
    // but not "sc1", so the two must be told apart.
    screen.server.script(
        "multi/quest/start", support::fault::answer(fmt::format(R"({{ "sc1": 5, "{}": {{}} }})", ownId())));
    const std::vector<Case> cases = getCases();
    // Guards the table itself: a case that is dropped by mistake would otherwise pass in silence.
    ASSERT_EQ(cases.size(), 26u);

    for (const Case& each : cases) {
        SCOPED_TRACE(testing::Message() << "Event " << static_cast<int>(each.event));
        RelayPeer& hearer = sitDown(each.sender);
        // Seating may already have brought events of the same kind, and front() below would take
        // one of those for the event just sent.
        hearer.events.clear();
        each.send();
        ASSERT_TRUE(room.waitUntil([&] { return !hearer.received(each.event).empty(); }));
        // Copied, because the next sitDown restarts the relay and seats a new peer, while the
        // payload is still needed.
        const relay::Hashtable payload = hearer.received(each.event).front();
        // Cuts the three dots off and compares the beginning only.
        if (each.keys.ends_with("..."))
            EXPECT_THAT(keysOf(payload), testing::StartsWith(each.keys.substr(0, each.keys.size() - 3)));
        else
            EXPECT_EQ(keysOf(payload), each.keys);

        RelayPeer& speaker = sitDown(static_cast<Who>(each.sender ^ 1));
        game.mergeRoomProperty({ { RoomKeys::_pRaidScoreListKey, relay::Hashtable() } });
        // END_WAITING_ENEMY_ATTACK needs a wait that it can end. It is set in each case, so that
        // the loop needs no exception.
        battle.setIsWaitingEnemyAttack(true);
        speaker.send(each.event, payload);
        room.settle();
        EXPECT_EQ(heard(), each.callbacks);
        EXPECT_TRUE(each.hasEffect());
    }
}

// The game is a guest here and its reports stay in a queue until the master sends them back as
// DAMAGE. The same echo from a third player, or sent as a request, must not clear an entry.
TEST_F(RoomEvents, AGuestsReportReachesOnlyTheMasterWhoseEchoConfirmsIt)
{
    RelayPeer& master = sitDown(GUEST);
    RelayPeer& third = room.addPeer("Cat");
    battle.reportDamageToRoom({ .damage = 10 });
    battle.reportDamageToRoom({ .damage = 20 });
    room.settle();
    EXPECT_TRUE(third.received(DAMAGE_REQUEST).empty());

    relay::Hashtable echo = master.received(DAMAGE_REQUEST).at(0);
    // Adds the number of the attacker, which makes a master's echo out of the guest's request.
    echo.put("ba", game.getLocalPlayerNr());
    third.send(DAMAGE, echo);
    third.send(DAMAGE_REQUEST, echo);
    master.send(DAMAGE, echo);
    room.settle();
    // Two reports were waiting, 10 and 20, and three echoes arrived. Only the master's counts, so
    // the 10 is gone and the 20 remains.
    ASSERT_EQ(battle.getSentDamageRequestQueue().size(), 1u);
    EXPECT_EQ(battle.getSentDamageRequestQueue().front()->damage, 20);
    // Neither reporting a hit nor hearing its echo takes HP, so the enemy still has the full 100.
    EXPECT_EQ(enemy().getHp(), HP);
}

TEST_F(RoomEvents, TheMasterEchoesARequestUnderTheGuestsNumberButAppliesItOnlyToTheSameBattle)
{
    RelayPeer& guest = sitDown(MASTER);
    // A count one too high stands for another battle: the hit is still echoed to the guest, but
    // the enemy keeps its HP. The heal names the current phase and is applied, which gives 100 +
    // 5.
    guest.send(DAMAGE_REQUEST, { { "ai", 30 }, { "ad", battle.getBattleCount() + 1 }, { "bz", 4 } }, 1);
    guest.send(HEAL_REQUEST, { { "al", 5 }, { "cf", battle.getPhaseNum() } }, 1);
    room.settle();
    EXPECT_EQ(enemy().getHp(), HP + 5);
    EXPECT_EQ(guest.received(DAMAGE).at(0).getInt("ba"), 2);
    EXPECT_EQ(guest.received(DAMAGE).at(0).getInt("bz"), 4);
    // Comparing whole tables shows that the echo adds the guest's number, 2, and nothing else.
    EXPECT_EQ(
        guest.received(HEAL).at(0), (relay::Hashtable{ { "al", 5 }, { "ba", 2 }, { "cf", battle.getPhaseNum() } }));
}

TEST_F(RoomEvents, CountsStepByOneAndSurviveNewUserData)
{
    RelayPeer& guest = sitDown(MASTER);
    // The count must end at 1. The second 0 may not advance it, and the 2, which skips a step, may
    // not stay as the highest value seen.
    for (int count : { 0, 0, 2, 1 })
        guest.send(READY_FOR_BATTLE, { { "ad", count } });
    guest.send(TRANSFORMATION, { { "bb", 0 }, { "az", true } });
    // The first report wins: the chain stays at 5 although 6 follows. Rewards that cannot be
    // parsed leave the list empty, yet the report still counts as received.
    for (int chain : { 5, 6 })
        guest.send(QUEST_END, { { "bd", "no JSON" }, { "be", 0 }, { "bf", chain }, { "bg", false } });
    room.settle();
    EXPECT_EQ(other().getBikeUnit(0)->getUnit()->getUnitMasterId(), "21");

    // A second USER_DATA brings new units but must keep the counts above. The empty place in the
    // deck is closed up, so unit "4" is found at index 1 and still remembers deck position 2.
    guest.send(USER_DATA, support::SharedRoom::describePlayer("Bob", { "3", "", "4" }));
    room.settle();
    EXPECT_EQ(other().readyForBattleCount, 1);
    EXPECT_TRUE(other().isQuestEndReceived);
    EXPECT_EQ(other().getBikeUnit(1)->getDeckPosIndex(), 2);
    EXPECT_THAT(BattleResultManager::getInstance()->getQuestRewards(), testing::IsEmpty());
    EXPECT_EQ(BattleResultManager::getInstance()->getMultiScores().at(0)->chainCount, 5);
}

TEST_F(RoomEvents, ArtifactsAreCountedWithoutTheGapsOfTheirDeck)
{
    RelayPeer& guest = sitDown(MASTER);
    relay::Hashtable rider = support::SharedRoom::describePlayer("Bob");
    // Places 0 and 2 are filled and 1 is missing, so artifact "2" must move up to index 1 and
    // leave index 2 empty.
    rider.merge({ { "af_master_0", "1" }, { "af_master_2", "2" } });
    guest.send(USER_DATA, rider);
    room.settle();
    ASSERT_TRUE(other().getBikeAf(1));
    EXPECT_EQ(other().getBikeAf(1)->getAf()->getArtifactMasterId(), "2");
    EXPECT_EQ(other().getBikeAf(1)->getIndex(), 1);
    EXPECT_FALSE(other().getBikeAf(2));
}

TEST_F(RoomEvents, AHealOfAMultiSkillIsSentUnderItsPlaceAmongTheSharedEffects)
{
    support::Masters::put("skill_component", R"([{ "id": "9004", "type": "heal_normal", "is_multi_skill": true,
        "skill_power_growth_master_id": "9001" }])");
    // The skill has two components, and the added one, at index 1, is the heal for the whole room.
    support::Masters::put(
        "skill", R"([{ "id": "118", "max_level": 1, "skill_component_master_id_list": ["9001", "9004"] }])");
    RelayPeer& hearer = sitDown(MASTER);
    const auto leader =
        std::make_shared<BikeUnit>(std::make_shared<Unit2>("89", 1, 1, 0, Unit2::Abilities()), 0, 0, false, true);
    // Builds the action for one component of the leader's skill, chosen by its index.
    const auto effect = [&](int index) {
        return BikeBattleAction::createUnitSkillAttack(leader, index, -1, -1, false);
    };
    sendSkillNotificationForMulti(*effect(0), { effect(0), effect(1) });
    room.settle();

    ASSERT_EQ(hearer.received(QUEUE_SKILL).size(), 1u);
    const relay::Hashtable skill = hearer.received(QUEUE_SKILL).front();
    // The first shared effect is component 1, so "bc" holds 1 at place 0. The amount in "bj" is
    // likewise filed under place 0, not under the component's index.
    EXPECT_EQ(skill.getTable("bc").getInt(0), 1);
    EXPECT_GT(skill.getTable("bj").getInt(0), 0);
}

TEST(RemotePlayer, IsLockedByItsFirstSkillLockAlone)
{
    // Position 0 belongs to a buff of another type, and position 3 to a second lock, which is
    // ignored. That leaves 1 and 2 locked; 4 is named by no buff.
    const PhotonRemotePlayer player{ .buffs = { { .enemySkillType = 1, .targetList = { 0 } },
                                         { .enemySkillType = 8016, .targetList = { 1, 2 } },
                                         { .enemySkillType = 8016, .targetList = { 3 } } } };
    for (int position = 0; position < 5; ++position)
        EXPECT_EQ(player.isSkillLocking(position), position == 1 || position == 2) << position;
}
