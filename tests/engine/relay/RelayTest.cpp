/*
 * Runs a relay on a free local port and lets several clients create, join, use and leave rooms
 * through it. A peer records what it hears as lines in its trail and received events in its
 * events, and the tests wait for a line before they compare the whole trail. Members are numbered
 * in the order of joining, and the lowest number still present is the master in these tests. Later
 * tests disturb the line, stop servicing clients, kill a process or end the relay, to see who is
 * told what.
 */
#include "server/relay/Relay.h"

#include "server/relay/Switchboard.h"
#include "tests/support/BadLine.h"
#include "tests/support/ChildProcess.h"
#include "tests/support/RawConnection.h"

namespace {

using namespace relay;
using namespace std::chrono_literals;
using support::RawConnection;
using support::RelayPeer;
using testing::Contains;
using testing::ElementsAre;

constexpr auto waitFor = RelayPeer::waitFor;

// Looks through the whole trail, so a line heard earlier counts too; clear the trail first when a
// new occurrence is meant.
bool hears(RelayPeer& peer, const std::string& line)
{
    return waitFor([&] { return std::ranges::count(peer.trail, line) > 0; });
}

// Joins the rooms as name, player count and properties, such as room:1{"quest": 1}, and waits
// until the text matches exactly. A room too many therefore fails as surely as one too few.
bool lists(RelayPeer& peer, const std::string& rooms)
{
    return waitFor([&] {
        std::string listed;
        for (const RoomInfo& room : peer.client.getRoomList())
            listed += fmt::format("{}:{}{}", room.name, room.playerCount, room.properties.toString());
        return listed == rooms;
    });
}

class RelayRooms : public testing::Test {
protected:
    // Makes ann number 1 and master, bob 2 and cat 3. Waiting for "joined 3" before clearing keeps
    // late joining lines out of the trails that the tests compare.
    void gather(const RoomOptions& options = {})
    {
        ASSERT_EQ(ann.create("room", options), code::OK);
        ASSERT_EQ(bob.join("room"), code::OK);
        ASSERT_EQ(cat.join("room"), code::OK);
        for (RelayPeer* peer : { &ann, &bob, &cat }) {
            ASSERT_TRUE(hears(*peer, "joined 3"));
            peer->trail.clear();
        }
    }

    // Port 0 lets the system choose a free port. The order of these members matters: the peers
    // need the port, and being declared last they are destroyed before the relay.
    std::unique_ptr<server::Relay> relay = server::Relay::open(0, RelayPeer::APPLICATION);
    int port = relay->getPort();
    RelayPeer ann{ port };
    RelayPeer bob{ port };
    RelayPeer cat{ port };
};

}

TEST_F(RelayRooms, ListOnlyWhatIsVisibleListedAndOfTheSameVersion)
{
    RelayPeer older(port, RelayPeer::APPLICATION, "0.9.0");
    older.create("old");
    bob.create("hidden", { .isVisible = false });
    // Only the keys in listedKeys reach the lobby, so "secret" must not appear in the list.
    ann.create("room", { .properties = { { "quest", 1 }, { "secret", 2 } }, .listedKeys = { "quest" } });
    EXPECT_TRUE(lists(cat, R"(room:1{"quest": 1})"));
    // For a client of another version the room does not exist, which is a different answer from
    // being refused entry.
    EXPECT_EQ(cat.join("old"), code::NO_SUCH_ROOM);

    ann.getRoom().mergeCustomProperties({ { "quest", 3 } });
    EXPECT_TRUE(lists(cat, R"(room:1{"quest": 3})"));
    bob.getRoom().setIsVisible(true);
    ann.client.opLeaveRoom();
    EXPECT_TRUE(lists(cat, "hidden:1{}"));
    EXPECT_TRUE(lists(ann, "hidden:1{}"));
}

TEST_F(RelayRooms, SayWhyTheyTurnSomebodyAway)
{
    EXPECT_EQ(RelayPeer(port, "another game").answer, code::UNKNOWN_APPLICATION);
    // Compares the bare number, so a change to the code's value would be noticed here.
    EXPECT_EQ(ann.join("room"), 32758);
    ann.create("room", { .maxPlayers = 2, .properties = { { "hp", 5 } } });
    EXPECT_EQ(bob.create("room"), code::ROOM_NAME_TAKEN);
    EXPECT_EQ(bob.create(std::string(1000, 'x')), code::BAD_REQUEST);
    EXPECT_EQ(bob.join("room"), code::OK);
    EXPECT_EQ(bob.getRoom().getCustomProperties().getInt("hp"), 5);
    EXPECT_EQ(cat.join("room"), code::ROOM_FULL);

    bob.getRoom().setIsOpen(false);
    bob.client.opLeaveRoom();
    EXPECT_FALSE(bob.client.getIsInRoom());
    // The relay must have freed bob's seat before cat tries again, or she could be told that the
    // room is full instead of closed.
    ASSERT_TRUE(hears(ann, "left 2, master 1"));
    EXPECT_EQ(cat.join("room"), code::ROOM_CLOSED);
}

TEST_F(RelayRooms, GiveAllMembersOneOrderAndTheSameProperties)
{
    gather();
    RelayPeer dan(port);
    RelayPeer eve(port);
    dan.join("room");
    eve.join("room");
    constexpr int ROUNDS = 200;
    for (int round = 0; round < ROUNDS; ++round) {
        for (RelayPeer* peer : { &ann, &bob, &cat }) {
            // The value names its sender and round, for example 2007 for bob's round 7, so members
            // who end with different winners cannot look alike.
            peer->getRoom().mergeCustomProperties({ { "last", peer->getNumber() * 1000 + round } });
            peer->send(round);
        }
    }
    // The leaving line follows cat's last event, so it closes the stretch that dan and eve must
    // have heard in the same order.
    cat.client.opLeaveRoom();
    for (RelayPeer* peer : { &dan, &eve })
        ASSERT_TRUE(hears(*peer, "left 3, master 1") && waitFor([&] { return peer->events.size() == 3 * ROUNDS; }));
    // Dan joined before eve and heard his own arrival, which she could not; without that line the
    // trails must be equal.
    std::erase(dan.trail, "joined 4");
    EXPECT_EQ(dan.trail, eve.trail);

    // This comes after everything else in the common order, so whoever has heard it has the final
    // properties too. Senders do not hear their own events: ann and bob count 200 from each of two
    // others and this one, 401 in all.
    dan.send(255);
    for (RelayPeer* peer : { &ann, &bob }) {
        ASSERT_TRUE(hears(*peer, "event 255 from 4"));
        EXPECT_EQ(peer->events.size(), 2u * ROUNDS + 1);
        EXPECT_EQ(peer->getRoom().getCustomProperties(), dan.getRoom().getCustomProperties());
    }
}

TEST_F(RelayRooms, LetTheMasterBuildOnItsOwnMergesAtOnce)
{
    gather();
    for (int round = 0; round < 300; ++round) {
        // The master reads back its own merge before the relay has answered. If it saw older
        // values, increments would be lost and the count would stay below 300; bob's merges in
        // between must not set it back either.
        ann.getRoom().mergeCustomProperties({ { "count", ann.getRoom().getCustomProperties().getInt("count") + 1 } });
        bob.getRoom().mergeCustomProperties({ { "other", round } });
        ann.client.service();
    }
    EXPECT_TRUE(waitFor([&] { return cat.getRoom().getCustomProperties().getInt("count") == 300; }));
}

TEST_F(RelayRooms, SendAnEventToOneMemberAloneAndKeepNoneForLatecomers)
{
    gather();
    // The last argument is the number of the one member who gets the event, here ann.
    bob.send(13, { { "damage", 5 } }, 1);
    // Goes to everybody after the private event, so once cat has heard it, a stray event 13 would
    // already be in her trail.
    bob.send(1);
    ASSERT_TRUE(hears(ann, "event 1 from 2") && hears(cat, "event 1 from 2"));
    EXPECT_EQ(ann.received(13).at(0).getInt("damage"), 5);
    EXPECT_THAT(cat.trail, ElementsAre("event 1 from 2"));

    RelayPeer dan(port);
    dan.join("room");
    bob.client.opRaiseEvent(false, Hashtable(), 12);
    ASSERT_TRUE(hears(dan, "event 12 from 2"));
    EXPECT_THAT(dan.trail, ElementsAre("joined 4", "event 12 from 2"));
}

TEST_F(RelayRooms, DeliverTheLastWordsOfAMasterWhoGoesAndHandTheRoomOn)
{
    auto dan = std::make_unique<RelayPeer>(port);
    dan->create("room");
    ann.join("room");
    bob.join("room");
    dan->getRoom().setIsVisible(false);
    // The long event is still on its way when its sender leaves and is destroyed, yet it must
    // arrive complete and before the news of the leaving.
    dan->send(1, { { "farewell", std::string(200'000, 'x') } });
    dan->client.opLeaveRoom();
    dan.reset();

    ASSERT_TRUE(hears(bob, "left 1, master 2"));
    EXPECT_THAT(bob.trail, ElementsAre("joined 3", "event 1 from 1", "left 1, master 2"));
    EXPECT_FALSE(bob.getRoom().getIsVisible());
    cat.join("room");
    // Numbers are not given out again: member 1 has gone, but cat becomes 4.
    EXPECT_EQ(cat.getNumber(), 4);
}

TEST_F(RelayRooms, OutliveTheirLastMemberOnlyByTheirTimeToLive)
{
    ann.create("patient", { .emptyRoomTimeToLive = 60s });
    bob.create("short", { .emptyRoomTimeToLive = 100ms });
    EXPECT_TRUE(lists(cat, "patient:1{}short:1{}"));
    ann.client.opLeaveRoom();
    // Bob drops his connection instead of leaving, and his room's 100 ms run out while ann's stays
    // listed with no players.
    bob.client.disconnect();
    EXPECT_TRUE(lists(cat, "patient:0{}"));
    EXPECT_EQ(cat.join("patient"), code::OK);
    EXPECT_EQ(cat.getRoom().getMasterClientID(), 2);
}

TEST_F(RelayRooms, GoOnWithoutAMemberWhomTheOthersCountAsGone)
{
    gather();
    for (RelayPeer* peer : { &bob, &cat }) {
        // Takes effect at once and on this client alone: bob is master before the relay has said
        // anything. What ann still sends, and her real leaving, must then add nothing to the
        // trail.
        peer->client.countAsGone(ann.getNumber());
        EXPECT_EQ(peer->getRoom().getMasterClientID(), bob.getNumber());
    }
    ann.send(7);
    ann.client.opLeaveRoom();
    cat.send(8);
    EXPECT_TRUE(hears(bob, "event 8 from 3"));
    EXPECT_THAT(bob.trail, ElementsAre("left 1, master 2", "event 8 from 3"));
}

TEST_F(RelayRooms, KeepAMemberWhomTheyHearHoweverOftenOnePacketIsLost)
{
    // A packet for which the function returns true is lost. Of the packets that contain "unlucky"
    // six are lost before the seventh gets through, while the rest of the traffic passes; this
    // must not make either side count the other as gone.
    const support::BadLine line(port, 100ms, [copies = 0](std::string_view packet) mutable {
        return packet.find("unlucky") != packet.npos && ++copies % 7 != 0;
    });
    ann.create("room");
    RelayPeer dan(line.getPort());
    ASSERT_EQ(dan.join("room"), code::OK);

    ann.send(7, { { 0, "unlucky" } });
    EXPECT_TRUE(hears(dan, "event 7 from 1"));
    dan.send(8, { { 0, "unlucky" } });
    EXPECT_TRUE(hears(ann, "event 8 from 2"));
    EXPECT_THAT(ann.trail, ElementsAre("joined 1", "joined 2", "event 8 from 2"));
}

// As when a phone changes from Wi-Fi to the mobile network, whose tunnels let no large datagram through.
TEST_F(RelayRooms, FollowAMemberToAnotherPortOfALineForSmallDatagrams)
{
    support::BadLine line(port, 0ms, [](std::string_view packet) { return packet.size() > 1200; });
    ann.create("room");
    RelayPeer dan(line.getPort());
    ASSERT_EQ(dan.join("room"), code::OK);

    line.changePorts();
    // With at most 1200 bytes to a datagram this text has to travel in at least nine pieces.
    const std::string large(10'000, 'x');
    // Dan speaks first from his new port. The relay must take him for the same member, so ann's
    // trail shows neither a leaving nor a second joining.
    dan.send(8, { { 0, large } });
    EXPECT_TRUE(hears(ann, "event 8 from 2"));
    ann.send(7, { { 0, large } });
    EXPECT_TRUE(hears(dan, "event 7 from 1"));
    EXPECT_THAT(ann.trail, ElementsAre("joined 1", "joined 2", "event 8 from 2"));
}

// A time-out has to run out, so this takes some seconds.
TEST_F(RelayRooms, CountASilentMemberAsGoneButNotOneWhoseFrameTakesLong)
{
    gather();
    // Neither game handles messages now. Bob keeps the normal allowance for a long frame, while
    // cat's is cut to 100 ms, so she is dropped and he stays.
    bob.isServiced = cat.isServiced = false;
    cat.client.setLongestPause(100ms);
    // Joins as member 4 and then stays silent, which stands for a line that has died.
    const RawConnection frozen(port, RelayPeer::APPLICATION, "room");
    const auto start = std::chrono::steady_clock::now();
    ASSERT_TRUE(hears(ann, "left 4, master 1"));
    ASSERT_TRUE(hears(ann, "left 3, master 1")) << "whose game stands still";
    EXPECT_LT(std::chrono::steady_clock::now() - start, 8s);

    bob.isServiced = true;
    ann.send(7);
    EXPECT_TRUE(hears(bob, "event 7 from 1"));
    cat.isServiced = true;
    EXPECT_TRUE(hears(cat, "lost"));
}

// So does this.
TEST_F(RelayRooms, CountAKilledProcessAsGoneAndGiveItsSeatAway)
{
    ann.create("room", { .maxPlayers = 2 });
    // Lives outside takeSeat so that the connection is still open when the process is killed;
    // ending it inside would say goodbye to the relay.
    std::optional<RelayPeer> doomed;
    const auto takeSeat = [&] {
        ann.isServiced = bob.isServiced = cat.isServiced = false; // their threads aren't in the child
        ASSERT_EQ(doomed.emplace(port).join("room"), code::OK);
        doomed->send(7);
        // Addressed to itself, this comes back only through the relay, so hearing it shows that
        // event 7 has arrived there before the kill.
        doomed->send(8, {}, doomed->getNumber());
        ASSERT_TRUE(hears(*doomed, "event 8 from 2"));
    };
    ASSERT_TRUE(support::killChildProcessAfter(0us, takeSeat, [] { std::this_thread::yield(); }));

    const auto killedAt = std::chrono::steady_clock::now();
    ASSERT_TRUE(hears(ann, "left 2, master 1"));
    EXPECT_LT(std::chrono::steady_clock::now() - killedAt, 8s);
    EXPECT_THAT(ann.trail, ElementsAre("joined 1", "joined 2", "event 7 from 2", "left 2, master 1"));
    // The room has two seats, so bob gets in only if the dead member's seat was freed.
    EXPECT_EQ(bob.join("room"), code::OK);
}

TEST_F(RelayRooms, DropAMemberWhoDoesNotReadAndBoundEachService)
{
    gather();
    bob.isServiced = false;
    size_t sent = 0;
    // Goes on in batches of 500 until bob is dropped, with 100,000 as the bound. Waiting for cat
    // after a batch keeps her from falling behind and being dropped herself.
    while (cat.getRoom().getPlayerCount() == 3 && sent < 100'000) {
        for (int count = 0; count < 500; ++count, ++sent)
            ann.send(7);
        ASSERT_TRUE(waitFor([&] { return cat.events.size() == sent; }));
    }
    EXPECT_THAT(cat.trail, Contains("left 2, master 1"));

    // One call hands over a limited number of the waiting messages, so a long backlog cannot hold
    // up a frame; the news of the overrun comes after the backlog.
    bob.client.service();
    EXPECT_EQ(bob.events.size(), size_t{ Client::MOST_MESSAGES_A_SERVICE });
    bob.isServiced = true;
    EXPECT_TRUE(hears(bob, "overrun"));
}

// A small number takes forty times the room that it had in its packet.
TEST_F(RelayRooms, DropAMemberWhoseUnreadMessagesFillTheMemory)
{
    gather();
    bob.isServiced = false;
    const Hashtable numbers = Hashtable::listOf(std::vector(1000, 1));
    // Twenty messages of 50 lists with 1000 numbers make a million values, so it is their size in
    // memory and not their count that gets bob dropped. Cat receives none of them and hears just
    // the result.
    for (int count = 0; count < 20; ++count)
        ann.send(7, Hashtable::listOf(std::vector(50, numbers)), bob.getNumber());
    EXPECT_TRUE(hears(cat, "left 2, master 1"));
}

TEST_F(RelayRooms, ReportARelayThatIsLost)
{
    ann.create("room");
    relay.reset();
    EXPECT_TRUE(hears(ann, "lost") && hears(bob, "lost"));
    EXPECT_THAT(bob.trail, ElementsAre("lobby closed", "lost"));
    EXPECT_FALSE(ann.client.getIsInRoom());
    // After the loss a request fails by its return value instead of waiting for an answer.
    EXPECT_FALSE(ann.client.opRaiseEvent(true, {}, 0));
    EXPECT_FALSE(ann.client.connect("no port", "ann"));
}

// This too waits for time-outs.
TEST(RelayClient, ReportsARelayThatFallsSilentAndOneThatNeverAnswers)
{
    const auto socket =
        wire::Socket::open({ .loopbackPort = 0, .mostPeers = 2, .mostPacketBytes = wire::REQUEST_LIMITS.bytes });
    // The switchboard is driven by hand, so that its work can stop while the socket stays open.
    server::Switchboard switchboard(*socket, RelayPeer::APPLICATION);
    std::optional<std::jthread> working([&](std::stop_token stop) {
        for (; !stop.stop_requested(); socket->wait())
            socket->pump(std::bind_front(&server::Switchboard::take, &switchboard));
    });
    RelayPeer ann(socket->getPort());
    ASSERT_EQ(ann.create("room"), code::OK);

    // Asks the thread to stop and joins it. The port is still bound, so clients meet silence
    // rather than a closed port and have to find out by time-out.
    working.reset();
    EXPECT_EQ(RelayPeer(socket->getPort()).answer, code::UNREACHABLE);
    EXPECT_TRUE(hears(ann, "lost"));
}

TEST_F(RelayRooms, RefuseWhatIsTooLargeWithoutHarmToTheOthers)
{
    gather();
    const std::string large(300'000, 'x');
    ann.send(1, { { 0, large }, { 1, large } });
    EXPECT_TRUE(hears(ann, "warned"));
    // Without this the second check would be satisfied by the first warning.
    ann.trail.clear();
    ann.getRoom().mergeCustomProperties({ { 0, large } });
    // One property of 300,000 characters fits and a second does not, so the relay keeps the first
    // alone and dan finds one entry.
    ann.getRoom().mergeCustomProperties({ { 1, large } });
    EXPECT_TRUE(hears(ann, "warned"));
    EXPECT_TRUE(ann.client.getIsInRoom());

    RelayPeer dan(port);
    EXPECT_EQ(dan.join("room"), code::OK);
    EXPECT_EQ(dan.getRoom().getCustomProperties().getSize(), 1);
}

TEST_F(RelayRooms, SurviveRandomAndMutatedPackets)
{
    using namespace wire;
    gather();
    const Hashtable table{ { "a", 1 }, { "b", 0.5f }, { 0, Hashtable{ { "c", "text" }, { 1, true } } } };
    // Starts from well-formed packets, so that a small change gets past the first checks and
    // reaches deeper code.
    const std::string packets[] = {
        RawConnection::encodeEvent(3, table),
        encode({ Kind::CHANGE_ROOM, { { PROPERTIES, table } } }),
        encode({ Kind::CREATE_ROOM, { { NAME, "new" }, { PROPERTIES, table }, { LISTED_KEYS, table } } }),
        encode({ Kind::JOIN_ROOM, { { NAME, "room" } } }),
        encode({ Kind::HELLO, { { APPLICATION, RelayPeer::APPLICATION } } }),
    };
    RawConnection vandal(port, RelayPeer::APPLICATION, "room");
    // The fixed seed gives the same packets on each run, so a failure can be repeated.
    std::mt19937 chance(19);
    for (int count = 1; count <= 5000; ++count) {
        vandal.send(RawConnection::mutate(packets[chance() % std::size(packets)], chance));
        if (count % 250 == 0)
            vandal.catchUp();
    }
    // Shows that some altered packets were still accepted and passed on as events; otherwise the
    // test would have exercised refusals alone.
    EXPECT_FALSE(cat.events.empty());
    ann.send(200);
    EXPECT_TRUE(hears(cat, "event 200 from 1"));
}
