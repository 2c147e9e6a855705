/*
 * Sends malformed, oversized and untimely data to the game and checks that its records stay within
 * bounds, that it stays in the room and that the player's stored rows do not change. Sound
 * payloads from getSoundEvents are the raw material: spoil varies them value by value, bombard
 * sends the results, and the last test mutates their encoded packets. SetUp and TearDown compare
 * the databases around each test. Other tests check the limits on quests, raid properties and
 * single fields one at a time.
 */
#include "tests/battle/room/RoomGame.h"

#include "game/battle/room/events/DamageReport.h"
#include "game/battle/room/events/SharedStart.h"
#include "game/battle/room/events/playerDataPayload.h"
#include "game/battle/room/events/userDataPayload.h"
#include "game/battle/room/raid/raidProperties.h"
#include "game/battle/rules/party/BikeUnit.h"
#include "game/master/owned/Unit2.h"
#include "game/userdata/player/chosenNames.h"
#include "tests/support/RawConnection.h"

#include <climits>
#include <fstream>

namespace {

using namespace korvan;
using enum RoomEvent;
using relay::Hashtable;
using relay::Object;
using support::RawConnection;
using support::RelayPeer;

class HostilePeer : public RoomGame {
protected:
    HostilePeer() { screen.allowInLog(""); }

    // A sound payload of each event, with a value under every key that it reads.
    std::vector<std::pair<RoomEvent, Hashtable>> getSoundEvents() const
    {
        Hashtable player = userDataPayload::write(false, false);
        player.merge({ { "unit_master_1", "21" }, { "af_master_0", "1" }, { "bikeSubParts1MasterId", "1" } });
        // One table serves DAMAGE_REQUEST, DAMAGE and RAID_INITIALIZE_SCORE, so it holds the keys
        // of all three.
        Hashtable hit = DamageReport{ .damage = 1, .battleCount = battle.getBattleCount(), .skillId = "101" }.write();
        hit.merge({ { "ba", 1 }, { "bx", "id" }, { "by", "name" } });
        const Hashtable party = playerDataPayload::write({ .buffs = { { .enemySkillType = 8016, .targetList = { 1 } } },
            .skillWaitCounts = { 1 },
            .skillWaitStates = { SkillState::READY },
            .afRemainingCounts = { 1 } });
        const Hashtable heal{ { "al", 1 }, { "ba", 1 }, { "cf", battle.getPhaseNum() } };
        const Hashtable stamp{ { "j", "1" } };
        const Hashtable first{ { 0, 0 } };
        // USER_DATA must stay first: one test skips it with drop(1) to play a peer without a
        // record, and another sends the first packet alone to get a record. BREAK_UP_ROOM is left
        // out, since it would close the room that bombard expects to be still open.
        return { { USER_DATA, player }, { READY_FOR_BATTLE, { { "ad", 0 } } }, { READING_NOVEL, { { "ae", true } } },
            { READY_FOR_ROOM, { { "z", true } } }, { ORGANIZATION_FOR_ROOM, { { "aa", true } } },
            { STAMP_ON_ROOM, stamp }, { STAMP_ON_BIKE_SCENE, stamp }, { STAMP_ON_RESULT, stamp },
            { BIKE_BALOON_INFO, { { "au", 0 }, { "av", -1 }, { "ak", GENERATING_SKILL }, { "aw", false } } },
            { ROOM_PUBLIC, stamp }, { PLAYER_DATA, party }, { DAMAGE_REQUEST, hit }, { DAMAGE, hit },
            { HEAL_REQUEST, heal }, { HEAL, heal },
            { QUEUE_SKILL, { { "bb", 1 }, { "az", true }, { "bc", first }, { "bj", first } } },
            { QUEUE_SKILL, { { "bb", 0 }, { "az", false }, { "bc", first }, { "bj", first } } },
            { TRANSFORMATION, { { "bb", 1 }, { "az", true } } }, { END_WAITING_ENEMY_ATTACK, stamp },
            { TOP_INFO, { { "bh", 0 } } },
            { RAID_DEBUFF,
                { { "br", DELAY }, { "bs", 1 }, { "bu", now() }, { "bx", "id" }, { "by", "name" }, { "bz", 1 },
                    { "bv", "x" } } },
            { RAID_ACTIVITY, { { "ca", "text" } } }, { RAID_INITIALIZE_SCORE, hit },
            { QUEST_END,
                { { "bd", R"([7, null, { "type": "unit", "id": "0" }])" }, { "be", 1 }, { "bf", 1 }, { "bg", true } } },
            { ENEMY_DEAD, { { "ad", battle.getBattleCount() }, { "cf", 0 } } } };
    }

    // The table with each of its values in turn, at any depth, left out or replaced by each that could do harm.
    static std::vector<Hashtable> spoil(const Hashtable& sound)
    {
        // Covers numbers at and beyond the limits, floats that no integer can hold, a broken
        // format string, bytes that are not UTF-8, great length, and tables where a plain value
        // belongs.
        const Object harmful[] = { INT_MIN, -2, 5, INT_MAX, NAN, INFINITY, -3e38f, "unknown {0} {", "\xff\xfe",
            std::string(3000, 'x'), Hashtable::listOf(std::vector(40, INT_MAX)), Hashtable{ { 3, -9 }, { "0", 1 } } };
        std::vector<Hashtable> spoilt;
        for (const auto& entry : sound.getEntries()) {
            // Each variant starts from a fresh copy with one fault only, so a fault cannot hide
            // behind another. A key gives 13 variants, one without it and 12 with a harmful value,
            // before those of an inner table are added.
            spoilt.emplace_back(sound).remove(entry.getKey());
            for (const Object& value : harmful)
                spoilt.emplace_back(sound).put(entry.getKey(), value);
            // Goes down into nested tables and puts each spoilt inner table back in its place,
            // with the rest left sound.
            for (const Hashtable& inner : spoil(entry.value.asTable()))
                spoilt.emplace_back(sound).put(entry.getKey(), inner);
        }
        return spoilt;
    }

    void bombard(RelayPeer& peer)
    {
        for (const auto& [event, sound] : getSoundEvents()) {
            for (const Hashtable& payload : spoil(sound))
                peer.send(event, payload);
            // Here the whole payload is a string, which spoil cannot produce because it always
            // returns tables.
            peer.client.opRaiseEvent(true, "no table", static_cast<unsigned char>(event));
            // The sound payload comes last, so the bounds are also checked after an ordinary event
            // has met whatever the spoilt ones left behind.
            peer.send(event, sound);
            room.settle();
            expectRecordsInBounds();
        }
        peer.send(26);
        peer.send(255);
        room.settle();
        EXPECT_TRUE(game.isInRoom());
    }

    void expectRecordsInBounds() const
    {
        for (const auto& player : game.getRemotePlayers()) {
            // The limit is in characters, and one character takes up to four bytes in UTF-8.
            EXPECT_LE(player->name.size(), 4u * LONGEST_USER_NAME);
            // The two lists belong together by index, so they must be equally long.
            EXPECT_EQ(player->skillWaitCounts.size(), player->skillWaitStates.size());
            for (const auto& unit : player->units)
                EXPECT_TRUE(!unit || unit->getUnit()->getUnitMaster());
        }
        // One of the tests has no battle, and then there is no enemy to check.
        if (battle.getCurrentEnemy())
            EXPECT_TRUE(enemy().getHp() <= enemy().getMaxHp());
    }

    // Every database of the player's rows, byte for byte.
    std::map<std::string, std::string> readRows() const
    {
        std::map<std::string, std::string> files;
        for (const auto& file : std::filesystem::recursive_directory_iterator(
                 std::filesystem::path(screen.device.host.getJsonFolder()).parent_path())) {
            // SQLite's -shm file is a shared index that can change through mere reading, so it
            // would give false alarms. The other database files are compared.
            if (file.path().string().find("_database") == std::string::npos || file.path().string().ends_with("-shm"))
                continue;
            std::ifstream bytes(file.path(), std::ios::binary);
            files[file.path()].assign(std::istreambuf_iterator<char>(bytes), {});
        }
        return files;
    }

    void SetUp() override
    {
        // Writes still under way must be finished first, or they would look like changes made by
        // the peer.
        screen.settle();
        rows = readRows();
        // Without any files the comparison in TearDown would hold for no reason.
        ASSERT_FALSE(rows.empty());
    }

    // Compares inside EXPECT_TRUE, so a failure does not print whole databases.
    void TearDown() override { EXPECT_TRUE(readRows() == rows); }

    std::map<std::string, std::string> rows;
};

}

TEST_F(HostilePeer, CannotHarmAMasterWhoHasNoBattle)
{
    room.host();
    listen();
    bombard(room.addPeer("Mal"));
}

TEST_F(HostilePeer, CannotHarmAGuestInMidBattleWithOrWithoutARecord)
{
    startBattle();
    RelayPeer& master = room.joinAsGuest();
    listen();
    game.setState(PhotonState::QUEST_STARTING);
    bombard(master);
    // Sends 400 skills to a queue that must stop at 256.
    for (int count = 0; count < 400; ++count)
        master.send(QUEUE_SKILL, { { "bb", 0 }, { "az", false } });
    room.settle();
    EXPECT_EQ(battle.getActionQueue().getSkillUseCount(), 256);

    RelayPeer& stranger = room.connectPeer();
    stranger.join("00042");
    // This peer joins but never introduces itself with USER_DATA. Its events must neither create a
    // record nor need one, so the master remains the only remote player.
    for (const auto& [event, payload] : getSoundEvents() | std::views::drop(1))
        stranger.send(event, payload);
    room.settle();
    EXPECT_EQ(game.getRemotePlayers().size(), 1u);
}

TEST_F(HostilePeer, CannotHarmTheMasterOfARaidByEventsOrProperties)
{
    room.hostRaid(startBattle(true));
    RelayPeer& peer = room.addPeer("Mal");
    listen();
    const RoomPropertyEnemyData boss{ 5, { RaidDebuff{ DELAY, 1, now() }.createBuff() },
        { { SkillComponentType::DEBUFF_DELAY, { SkillComponentType::DEBUFF_DELAY, 1 } } } };
    // Properties are merged directly instead of being sent, and after each variant the code that
    // reads them runs at once. However spoilt the table, the HP read from it may not be negative.
    for (const Hashtable& properties : spoil(raidProperties::write(boss, { { ownId(), { ownId(), "Rider", 1 } } }))) {
        game.mergeRoomProperty(properties);
        battle.getQuest()->updateRaidParam();
        battle.updateRaidScoreFromRoomProperty();
        game.sendRaidDebuff(boss.debuffs.front(), 1);
        EXPECT_GE(game.getRoomPropertyEnemyData().hp, 0);
    }
    // Begins a new battle, so that the events do not meet the state left by the spoilt properties.
    startBattle(true);
    bombard(peer);
}

TEST_F(HostilePeer, StartsNoQuestWithThousandsOfEnemies)
{
    // The two starts differ only in the number of enemies, so that number alone must decide.
    for (const size_t count : { 2, 5000 }) {
        const auto part = json::object({ { "enemy_list", std::vector(count, 1) } });
        const SharedStart start{ "2", "2", "2001", "20001", "session", 0, { ownId() },
            json::object({ { "a", part } }) };
        EXPECT_EQ(start.isPlayable(), count == 2);
    }
}

TEST_F(HostilePeer, IsHeldToWhatTheGameCouldHaveSent)
{
    startBattle();
    RelayPeer& master = room.connectPeer();
    // The peer creates the room and is therefore player 1 and the master, while the game joins as
    // a guest.
    master.create("large");
    room.connectGame();
    game.joinRoom(nullptr, nullptr, "large");
    ASSERT_TRUE(room.waitUntil([&] { return game.isInRoom(); }));
    Hashtable player = support::SharedRoom::describePlayer("Mal", { "0", "1", "2" });
    player.merge({ { "unit_level_1", INT_MAX }, { "unit_deck_pos_2", 5 }, { "bikeSkinMasterId", "0" } });
    master.send(USER_DATA, player);
    // With the game and the master these make four in the room. The game must keep records of only
    // two others.
    for (const char* name : { "Bob", "Cat" })
        room.addPeer(name);
    listen();

    const int hp = enemy().getHp();
    room.sendParty(master,
        { .hp = -1,
            .soulGaugeRatio = 7,
            .maxChainLimitType = MaxChainLimitType{ 9 },
            .buffs = { { .element = 99, .enemySkillType = 8016, .targetList = { 9, 1 } } },
            .skillWaitCounts = std::vector(9, 1),
            .skillWaitStates = { SkillState{ 77 } } });
    Hashtable hit =
        DamageReport{ .damage = -50, .unitIndex = 9, .battleCount = battle.getBattleCount(), .skillId = "0" }.write();
    // Player 1 has a record and 99 does not, so only the first of the two hits may be heard.
    for (int attacker : { 1, 99 }) {
        hit.put("ba", attacker);
        master.send(DAMAGE, hit);
    }
    master.send(STAMP_ON_ROOM, { { "j", "0" } });
    master.send(TOP_INFO, { { "bh", 3 } });
    master.send(TRANSFORMATION, { { "bb", 0 }, { "az", true } });
    room.settle();

    // The one hit is trimmed: damage -50 becomes 0, unit 9 becomes -1, and skill "0" becomes
    // empty. The stamp, the top info and the transformation cause no callback.
    EXPECT_EQ(heard(), "damage(0,false,1,-1,-1,)");
    EXPECT_EQ(enemy().getHp(), hp);
    EXPECT_EQ(game.getRemotePlayers().size(), 2u);
    const PhotonRemotePlayer& mal = *game.getRemotePlayer(1);
    // Unit "0" is dropped, so unit "1" moves to index 0, and its level of INT_MAX is cut to the
    // unit's maximum. Unit "2" is lost through its deck position of 5.
    EXPECT_TRUE(mal.getBikeUnit(0)->getUnit()->isLevelMax() && mal.getBikeUnit(0)->getUnit()->getLevel() < 1000);
    EXPECT_FALSE(mal.getBikeUnit(1) || mal.bikeBox);
    EXPECT_EQ(
        std::tuple(mal.hp, mal.soulGaugeRatio, mal.maxChainLimitType), std::tuple(0, 1.f, MaxChainLimitType::NORMAL));
    // Nine counts came with a single unknown state; five states are kept, all reset to NONE.
    EXPECT_EQ(mal.skillWaitStates, std::vector(5, SkillState::NONE));
    // Of the targets 9 and 1 only 1 is kept, and the element 99 falls back to its default.
    EXPECT_EQ(mal.buffs.at(0), (RemotePlayerBuffInfo{ .enemySkillType = 8016, .targetList = { 1 } }));
}

TEST_F(HostilePeer, CannotHarmABattleWithMutatedPackets)
{
    startBattle();
    room.host();
    listen();
    game.setState(PhotonState::QUEST_STARTING);
    std::vector<std::string> packets;
    for (const auto& [event, payload] : getSoundEvents())
        packets.push_back(RawConnection::encodeEvent(static_cast<int>(event), payload));

    RawConnection vandal(
        room.getPort(), RelayPeer::APPLICATION, game.getCurrentRoom()->getName(), support::SharedRoom::VERSION);
    // One intact USER_DATA gives the vandal a record, so the packets after it come from a known
    // player.
    vandal.send(packets.front());
    // The fixed seed draws the same packets and mutations in each run, so a failure can be
    // repeated.
    std::mt19937 chance(28);
    for (int round = 0; round < 30; ++round) {
        for (int count = 0; count < 100; ++count)
            vandal.send(RawConnection::mutate(packets[chance() % packets.size()], chance));
        vandal.catchUp();
        screen.step();
        // The battle moves on after each hundred packets, so what they left behind is also used
        // and not merely stored.
        battle.updateBikeState(0.1f, 0.1f, true);
        expectRecordsInBounds();
    }
    // Shows that some hits got through in spite of the mutations; otherwise the test could pass
    // with the battle never reached.
    EXPECT_THAT(heard(), testing::HasSubstr("damage"));
    EXPECT_TRUE(game.isInRoom());
}
