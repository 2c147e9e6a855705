/*
 * Follows a multiplay room from connecting and listing through joining and starting a quest to its
 * end. Other peers act through the same relay, and the tests compare the notes of the callbacks
 * with the words and the order expected. The state of the room client decides much: before a quest
 * starts, losing the host or the relay ends the room, but once it is starting the quest goes on
 * without them. Callbacks are installed after connecting, since each connect forgets them.
 */
#include "tests/battle/room/RoomGame.h"

#include "engine/frame/Scheduler.h"
#include "game/base/Deployment.h"
#include "game/battle/room/lobby/lobbyProperties.h"
#include "game/battle/rules/BattleResultManager.h"
#include "game/master/owned/Unit2.h"

namespace {

using namespace korvan;
using enum RoomEvent;
using support::RelayPeer;

class RoomLife : public RoomGame {
protected:
    // Waits for the length and compares afterwards, so a wrong trail of the same length fails at
    // once with no wait for the time limit. After a match or a mismatch the trail is emptied, and
    // the next call sees just what came later. If the wait itself runs out, the trail stays as it
    // was.
    bool comesToHear(const std::string& trail)
    {
        return room.waitUntil([&] { return screen.trail.size() >= trail.size(); }) && heard() == trail;
    }

    // A start that this player accepts: "b" holds the own id and "i" the server's answer as JSON
    // text. Tests spoil one key at a time.
    relay::Hashtable start(const std::string& questId = "20001", const std::string& response = "{}")
    {
        return { { "a", "" }, { "b", ownId() }, { "c", "2" }, { "d", "2" }, { "e", "2001" }, { "f", questId },
            { "g", "session" }, { "h", 0 }, { "i", response } };
    }
};

}

TEST_F(RoomLife, CostsNothingOutsideARoom)
{
    // Counted before a room exists, so that a task left behind after disconnecting shows up at the
    // end.
    const int tasks = engine::Scheduler::getInstance().getTaskCount();
    game.sendEnemyDead(0, 0);
    game.initializeSelfRaidScore();
    game.errorReturn(TopInfoType::CONNECTION_ERROR);
    game.joinRoom(noting("joined"), noting("join"), "00001");
    game.createRoom(noting("created"), noting("create"), "", "", "", "20001", "1", true);
    game.sendStartQuest("2", "2", "2001", "20001", 0, noting("start"));
    // Join, create and start each call their failure callback without a room, while the other
    // calls pass in silence.
    EXPECT_EQ(heard(), "join create start");
    EXPECT_FALSE(game.isRoomMaster());
    EXPECT_EQ(game.getCurrentRoomMemberCount(), 0);

    room.host();
    game.dissConnect();
    screen.step();
    EXPECT_EQ(game.getState(), PhotonState::IDLE);
    EXPECT_EQ(engine::Scheduler::getInstance().getTaskCount(), tasks);
}

TEST_F(RoomLife, ConnectsToTheLocalServersRelayByFramesAndReportsAFailureOnce)
{
    const support::LocalServer server;
    game.connectToPhotonCloud(noting("connected"), noting("failed"));
    // Set after the connect, which would have forgotten it. It still comes in time, because the
    // answers arrive in later frames.
    game.callbacks.onRoomListUpdated = noting("listed");
    EXPECT_TRUE(screen.waitUntil([&] { return screen.trail == "connected listed"; }));
    heard();

    for (auto setting : { &Deployment::relayAppId, &Deployment::relayHost }) {
        Deployment wrong = Deployment::current();
        wrong.*setting = "wrong";
        Deployment::install(wrong);
        game.connectToPhotonCloud(noting("connected"), noting("failed"));
        ASSERT_TRUE(screen.waitUntil([&] { return !screen.trail.empty(); }));
        // One more frame gives a second report the chance to appear, which would make the trail
        // "failed failed".
        screen.step();
        EXPECT_EQ(heard(), "failed");
    }
}

TEST_F(RoomLife, ListsBonusRoomsFirstThenByLevelAndNoneThatIsOutOfReach)
{
    screen.device.update("quest_book", R"([{ "a": "played", "b": "20001" }, { "a": "played", "b": "70001" }])");
    const long level = UserData::getInstance()->getLevel();
    // The first four may be listed, whatever their distance. The last three pay a bonus at
    // distance 0, so any of them let through would stand at the front: quest 40605 is not in the
    // book, 70001 is played but still kept out, and the last names no quest.
    const std::tuple<std::string, std::string, int, bool> rooms[] = { { "far", "20001", 401, false },
        { "bonus", "20001", 300, true }, { "eleven", "20001", 11, false }, { "near", "20001", -10, false },
        { "locked", "40605", 0, true }, { "tutorial", "70001", 0, true }, { "nothing", "", 0, true } };
    for (const auto& [name, questId, distance, paysBonus] : rooms) {
        room.connectPeer().create(name,
            { .properties = { { "p", questId }, { "l", static_cast<int>(level + distance) }, { "ab", paysBonus } },
                .listedKeys = { "p", "l", "ab" } });
    }
    room.connectGame();
    ASSERT_TRUE(room.waitUntil([&] { return !game.getRoomList().empty(); }));

    // With 3 of 3 bonuses used up, the bonus counts for nothing and the distances -10, 11, 300 and
    // 401 give the order. With 2 of 3 used, the bonus room moves to the front and the others keep
    // theirs.
    for (const auto& [used, order] : { std::pair(3, "near eleven bonus far"), { 2, "bonus near eleven far" } }) {
        screen.device.update(
            "multi_quest_assist_bonus", fmt::format(R"({{ "current_count": {}, "max_count": 3 }})", used));
        game.updateRoomList();
        for (const relay::RoomInfo& listed : game.getRoomList())
            screen.note(listed.name);
        EXPECT_EQ(heard(), order);
    }
    // A room that is not in the list does not count as out of reach.
    EXPECT_TRUE(game.canJoinQuest("near") && game.canJoinQuest("gone"));
}

TEST_F(RoomLife, DescribesANewRoomToTheLobby)
{
    screen.device.update("quest_book", R"([{ "a": "played", "b": "20006" }])");
    RelayPeer& watcher = room.connectPeer();
    for (const auto& [questId, difficulty, paysBonus] : { std::tuple("20006", 1, true), { "10101", -1, false } }) {
        room.host(questId);
        EXPECT_EQ(game.getState(), PhotonState::IN_ROOM);
        const auto& list = watcher.client.getRoomList();
        // On the second round the watcher may still hold the first room, so the name has to match
        // as well as the count.
        ASSERT_TRUE(
            room.waitUntil([&] { return list.size() == 1 && list[0].name == game.getCurrentRoom()->getName(); }));
        EXPECT_THAT(list[0].name, testing::MatchesRegex("[0-9]{5}"));
        EXPECT_EQ(list[0].properties.getSize(), 17);
        EXPECT_EQ(list[0].properties.getInt("q"), difficulty);
        EXPECT_EQ(list[0].properties.getBool("ab"), paysBonus);
        EXPECT_EQ(lobbyProperties::readLeader(list[0].properties)->getLevel(), 10);
    }
}

TEST_F(RoomLife, JoinsOnlyOnceTheHostHasSpokenAndGivesUpAfterTenSeconds)
{
    RelayPeer& host = room.connectPeer();
    // This peer creates the room but does not describe its player, so a join reaches the room
    // without being complete.
    host.create("00042");
    room.connectGame();
    listen();
    game.joinRoom(noting("joined"), noting("failed"), "00043");
    EXPECT_TRUE(comesToHear("failed"));

    game.joinRoom(noting("joined"), noting("failed"), "00042");
    ASSERT_TRUE(room.waitUntil([&] { return game.isInRoom(); }));
    // 9.9 seconds stay silent, and 0.2 more pass the limit of ten. The client then reports the
    // failure and leaves the room.
    screen.wait(9.9f);
    EXPECT_EQ(heard(), "");
    screen.wait(0.2f);
    EXPECT_EQ(heard(), "failed");
    EXPECT_FALSE(game.isInRoom());

    game.joinRoom(noting("joined"), noting("failed"), "00042");
    ASSERT_TRUE(room.waitUntil([&] { return game.isInRoom(); }));
    // The host speaks twice, but the join may be reported once: both messages give a "changed",
    // with a single "joined" and "entered".
    for (int times = 0; times < 2; ++times)
        host.send(USER_DATA, support::SharedRoom::describePlayer("Ann"));
    room.settle();
    // Waits past the ten seconds, to show that the limit no longer runs after the host has spoken.
    screen.wait(11);
    EXPECT_EQ(heard(), "joined entered changed changed");
    EXPECT_EQ(game.getState(), PhotonState::IN_ROOM);
    // The first attempt used up number 2, and the relay does not give it out again. The index is
    // the number less one, and the number that nobody holds any more gives -1.
    EXPECT_EQ(game.getLocalPlayerNr(), 3);
    EXPECT_EQ(game.getPlayerIndex(), 2);
    EXPECT_EQ(game.getPlayerIndex(2), -1);
}

TEST_F(RoomLife, GoesOnWithoutAGuestButEndsWithItsHost)
{
    RelayPeer& host = room.joinAsGuest();
    RelayPeer& third = room.addPeer("Cat");
    listen();
    third.client.disconnect();
    EXPECT_TRUE(comesToHear("left(3,3)"));
    // The one who left is taken off the result list too.
    EXPECT_EQ(BattleResultManager::getInstance()->getResultUsers().size(), 1u);

    host.client.disconnect();
    EXPECT_TRUE(comesToHear("closed"));
    EXPECT_FALSE(game.isInRoom());
}

TEST_F(RoomLife, LetsAQuestGoOnWhoeverLeavesAndWhateverFails)
{
    RelayPeer& host = room.joinAsGuest();
    room.addPeer("Cat");
    // From this state on a lost host no longer closes the room: this player becomes master
    // instead.
    game.setState(PhotonState::QUEST_STARTING);
    listen();
    host.client.disconnect();
    EXPECT_TRUE(comesToHear("info(1,2) left(1,1)"));
    EXPECT_TRUE(game.isRoomMaster());
    // Cat keeps her index of 2, although the player before her is gone.
    EXPECT_EQ(game.getRemotePlayer(3)->playerIndex, 2);

    // The loss and the error after it bring one farewell in all, with no "disconnected", and the
    // state stays as it was.
    room.loseRelay();
    game.errorReturn(TopInfoType::TOO_OFTEN_IN_BACKGROUND);
    EXPECT_EQ(heard(), "left(2,3) info(-1,3)");
    EXPECT_EQ(game.getState(), PhotonState::QUEST_STARTING);
    // With no remote player left there is nobody to wait for, so the battle must not be held up.
    EXPECT_TRUE(game.allRemotePlayersReadyForBattle(5));
}

TEST_F(RoomLife, DisconnectsWhenTheRelayIsLostBeforeTheQuest)
{
    room.host();
    listen();
    room.loseRelay();
    // Here the state is still before the quest, so the same loss ends the room and goes back to
    // idle.
    EXPECT_EQ(heard(), "disconnected");
    EXPECT_EQ(game.getState(), PhotonState::IDLE);
}

TEST_F(RoomLife, LeadsHomeWhenACallbackThrows)
{
    screen.allowInLog("The room client gives up");
    room.host();
    // Bob's arrival sets off this callback. The exception must not escape from the client, which
    // gives up the room and leads home by a dialog.
    game.callbacks.onRoomMemberChanged = [] { throw std::runtime_error("broken"); };
    room.addPeer("Bob");
    EXPECT_FALSE(game.isInRoom());
    EXPECT_TRUE(screen.answer("dialog_disconnect_multiplay"));
    EXPECT_EQ(heard(), "returnToHome");
}

TEST_F(RoomLife, AsksTheGameServerForTheStartAndBreaksUpWhenRefused)
{
    room.host();
    RelayPeer& bob = room.addPeer("Bob");
    screen.server.script("multi/quest/start", support::fault::error(10380101));
    game.sendStartQuest("2", "2", "2001", "20001", 0, noting("failed"));
    EXPECT_TRUE(comesToHear("failed"));
    // Waits until the player has left as well, so that Bob's messages and the closed room can be
    // read in their final state.
    ASSERT_TRUE(room.waitUntil([&] { return bob.getRoom().getPlayerCount() == 1; }));
    EXPECT_EQ(bob.received(BREAK_UP_ROOM).size(), 1u);
    EXPECT_FALSE(bob.getRoom().getIsOpen());

    const JsonPtr asked = screen.server.arrivals("multi/quest/start").at(0).params();
    // The host asks for the guests alone and does not name itself. The session id is the own id,
    // ten digits and the quest id, one after the other.
    EXPECT_EQ(json::dump(json_object_get(asked.get(), "guest_user_ids")), R"(["Bob"])");
    EXPECT_THAT(json::text(json_object_get(asked.get(), "qsid")), testing::MatchesRegex(ownId() + "[0-9]{10}20001"));
    screen.settle();
    screen.tapText("OK");
    screen.settle();
    EXPECT_THAT(heard(), testing::HasSubstr("returnToHome"));
}

TEST_F(RoomLife, HandsOnAStartWhoseRoomWasLostMeanwhile)
{
    room.host();
    listen();
    screen.server.script("multi/quest/start", support::fault::answer("{}"));
    game.sendStartQuest("2", "2", "2001", "20001", 0, noting("failed"));
    // The room is left while the game server's answer is still on its way. The start that was
    // granted must be handed on all the same.
    game.leaveRoom();
    EXPECT_TRUE(comesToHear("start(20001,0,{})"));
}

TEST_F(RoomLife, TakesTheStartAndTheBreakUpOnlyFromTheMasterAndTheStartOnce)
{
    RelayPeer& host = room.joinAsGuest();
    RelayPeer& third = room.addPeer("Cat");
    listen();
    // Neither message comes from the master, so both are dropped. The quest id 20001 in the note
    // shows that the start of 20002 was not taken.
    third.send(START_QUEST, start("20002"));
    third.send(BREAK_UP_ROOM);
    room.settle();
    host.send(START_QUEST, start("20001", R"({ "entry": { "log_setting": {}, "sc1": 1 } })"));
    // A second start from the host is ignored as well. The "log_setting" of the first one is
    // missing from the note, because it is taken out before the answer is handed on.
    host.send(START_QUEST, start("20002"));
    room.settle();
    EXPECT_EQ(heard(), R"(start(20001,0,{"entry":{"sc1":1}}))");

    // A break-up now does not close the room. The others are reported as gone one by one and the
    // quest goes on.
    game.setState(PhotonState::QUEST_STARTING);
    host.send(BREAK_UP_ROOM);
    EXPECT_TRUE(comesToHear("left(1,1) left(3,3) info(-1,3)"));
}

TEST_F(RoomLife, LeavesAStartThatIsNotItsOwnOrCannotBePlayed)
{
    // Each pair spoils one key of a good start. For "i" there are two cases: "[]" can be parsed
    // but is no object, and "{" cannot be parsed at all.
    const std::pair<const char*, const char*> flaws[] = { { "b", "other" }, { "c", "0" }, { "d", "0" }, { "e", "0" },
        { "f", "0" }, { "i", "[]" }, { "i", "{" } };
    for (const auto& [key, value] : flaws) {
        SCOPED_TRACE(key);
        // Every round ends with the player out of the room, so each begins on a fresh relay.
        room.restartRelay();
        RelayPeer& host = room.joinAsGuest();
        listen();
        relay::Hashtable flawed = start();
        flawed.put(key, value);
        host.send(START_QUEST, flawed);
        room.settle();
        EXPECT_FALSE(game.isInRoom());

        // Compared as a string, because two char pointers would compare addresses. A start meant
        // for someone else closes the room without a dialog, and the other flaws lead home through
        // one. The "||" below keeps the test from looking for a dialog that does not come.
        const bool isUninvited = key == std::string("b");
        EXPECT_TRUE(isUninvited || screen.answer("dialog_error_return_home"));
        EXPECT_EQ(heard(), isUninvited ? "closed" : "returnToHome");
    }
}
