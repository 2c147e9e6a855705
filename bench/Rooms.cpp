/*
 * Measures the relay and what the game builds on it: the delay of an event between two members of
 * a room, the coding of a party's state, and how both an event and the lobby's list fare with 500
 * rooms. A pair of peers passes events through a relay of its own. A crowd of plain sockets fills
 * a relay with further rooms, and a bare echo between two sockets gives the floor for the delay.
 */
#include "bench/Comparison.h"
#include "engine/relay/wire/Message.h"
#include "game/battle/room/events/playerDataPayload.h"
#include "game/battle/rules/party/SkillState.h"
#include "game/screens/multiplayer/lobby/MultiplayLobbyLayer.h"
#include "server/relay/Relay.h"
#include "tests/support/LobbyScreen.h"
#include "tests/support/RelayPeer.h"

using namespace relay::wire;
using support::RelayPeer;

namespace {

constexpr double FRAME = 1 / 60.;
constexpr int ROOMS = 500;

// Two members of one room.
struct Pair {
    Pair()
    {
        // The room must exist before the other can join it.
        sender.create("room");
        receiver.join("room");
    }

    // Raises count events and polls the receiver until as many have arrived. The lists are cleared
    // first, because the wait counts from zero. Lists left from an earlier pass would end it too
    // soon.
    void pass(size_t count)
    {
        receiver.events.clear();
        receiver.trail.clear();
        for (size_t sent = 0; sent < count; ++sent)
            sender.send(7, { { "j", "1" } });
        while (receiver.events.size() < count) {
            std::this_thread::yield();
            receiver.client.service();
        }
    }

    // The relay is declared first, since both peers ask it for its port. Destruction runs the
    // other way, so the peers go before the relay.
    std::unique_ptr<server::Relay> relay = server::Relay::open(0, RelayPeer::APPLICATION);
    RelayPeer sender{ relay->getPort() };
    RelayPeer receiver{ relay->getPort() };
};

// Many riders, each on a connection of its own and with a room of its own.
class Crowd {
public:
    explicit Crowd(int port)
        : port(port)
    {
    }

    // Dials one more connection and returns once a CREATED answer has raised the count. Rooms are
    // opened one after another, because next holds a single room.
    void open(const relay::Hashtable& room)
    {
        // The room is kept here because it can't be sent yet: keepUp sends it when the news of the
        // connection arrives.
        next = room;
        socket->dial("127.0.0.1", port);
        for (const int before = opened; opened == before;) {
            socket->wait();
            keepUp();
        }
    }

    // Handles the news that has come in for the crowd's connections. A new connection sends its
    // greeting, its region and its room, in that order. Of the packets, CREATED raises the count
    // by one and other kinds add 0.
    void keepUp()
    {
        socket->pump([this](Socket::News news, Socket::Peer peer, std::string_view packet) {
            if (news == Socket::News::PACKET)
                opened += decode(packet, ANSWER_LIMITS)->kind == Kind::CREATED;
            if (news != Socket::News::CONNECTED)
                return;
            socket->send(
                peer, encode({ Kind::HELLO, { { APPLICATION, RelayPeer::APPLICATION }, { VERSION, version } } }));
            socket->send(peer, encode({ Kind::SELECT_REGION, { { NAME, "cn" } } }));
            socket->send(peer, encode({ Kind::CREATE_ROOM, next }));
        });
    }

    // Goes out in each connection's HELLO, so it has to be set before the first open.
    std::string version;

private:
    int port;
    int opened = 0;
    relay::Hashtable next;
    std::unique_ptr<Socket> socket = Socket::open({ .mostPeers = ROOMS, .mostPacketBytes = ANSWER_LIMITS.bytes });
};

// Times a round trip without the relay: the server sends each packet straight back, and both ends
// are pumped in turn on this thread.
double timeBareRound()
{
    const auto server = Socket::open({ .loopbackPort = 0, .mostPacketBytes = 100 });
    const auto client = Socket::open({ .mostPacketBytes = 100 });
    bool hasNews = false;
    const auto awaitNews = [&] {
        // The flag is cleared on each call. The first wait ends with the client's news of the
        // dial, the later ones with the next news, the echo.
        for (hasNews = false; !hasNews;) {
            client->pump([&](auto...) { hasNews = true; });
            server->pump([&](Socket::News news, Socket::Peer peer, std::string_view packet) {
                if (news == Socket::News::PACKET)
                    server->send(peer, packet);
            });
        }
    };
    const Socket::Peer peer = client->dial("127.0.0.1", server->getPort()).value();
    awaitNews();
    return bench::fastestOf(200, [&] {
        client->send(peer, "a stamp");
        awaitNews();
    });
}

}

MEASUREMENT(RoomEventDelay)
{
    Pair pair;
    bench::limit("From a raised event to the other's callback (goal: a bare ENet round and a frame)",
        bench::fastestOf(200, [&] { pair.pass(1); }), timeBareRound() + FRAME);

    constexpr int CALLS = 1000;
    // One call is too short to time well, so a round makes 1,000 and the result is divided.
    const double seconds = bench::fastestOf(20, [&] {
        for (int call = 0; call < CALLS; ++call)
            pair.receiver.client.service();
    });
    bench::limit("Servicing the relay client with nothing to do", seconds / CALLS, 10e-6);
}

MEASUREMENT(RoomPlayerData)
{
    using namespace korvan;
    const PhotonRemotePlayer party{ .buffs = std::vector<RemotePlayerBuffInfo>(20, { .skillComponentType = 3001 }),
        .skillWaitCounts = std::vector(5, 3),
        .skillWaitStates = std::vector(5, SkillState::CHARGING),
        .afRemainingCounts = std::vector(3, 1) };
    PhotonRemotePlayer arrived;
    // The whole way without a network: the party is written to fields, encoded to a packet,
    // decoded and read into the other player.
    const double seconds = bench::fastestOf(1000, [&] {
        const std::string packet = encode({ Kind::EVENT, playerDataPayload::write(party) });
        playerDataPayload::read(decode(packet, ANSWER_LIMITS)->fields, arrived);
    });
    bench::limit("A party's state with twenty buffs, encoded and decoded", seconds, 50e-6);
}

MEASUREMENT(RelayWithManyRooms)
{
    constexpr int EVENTS = 1000;
    Pair pair;
    // Taken before the crowd arrives, on the same pair and relay, so the other rooms are what
    // differs.
    const double alone = bench::fastestOf(30, [&] { pair.pass(EVENTS); });

    Crowd crowd(pair.relay->getPort());
    // Starts at 1 because the pair's room is the first, which makes 500 with the crowd's 499.
    for (int room = 1; room < ROOMS; ++room)
        crowd.open({ { NAME, std::to_string(room) } });

    double crowded = 1;
    for (int round = 0; round < 30; ++round) {
        // Handles the crowd's waiting news outside the timed part.
        crowd.keepUp();
        crowded = std::min(crowded, bench::timeOf([&] { pair.pass(EVENTS); }));
    }
    bench::compare("An event through a relay with 500 rooms", crowded / EVENTS, "with one", alone / EVENTS, 1.2);
}

MEASUREMENT(LobbyWithManyRooms)
{
    support::LobbyScreen screen;
    Crowd crowd(screen.room.getPort());
    crowd.version = support::SharedRoom::VERSION;
    for (int room = 1; room < ROOMS; ++room) {
        const auto properties = screen.describe({ .number = std::to_string(room) });
        // The room lists the keys of its properties. They have to be strings, as std::get throws
        // for another type.
        const auto keys = relay::Hashtable::listOf(
            properties.getEntries(), [](const auto& entry) { return std::get<std::string>(entry.key); });
        crowd.open({ { NAME, std::to_string(room) }, { MAX_PLAYERS, 3 }, { IS_OPEN, true }, { IS_VISIBLE, true },
            { PROPERTIES, properties }, { LISTED_KEYS, keys } });
    }
    screen.enterLobby();
    // The loop opened 499 rooms, hence the + 1. The refresh is timed after the client has heard of
    // them.
    EXPECT_TRUE(screen.waitUntil([&] { return screen.room.game.getRoomList().size() + 1 == ROOMS; }));
    auto* lobby = screen.findFront<korvan::MultiplayLobbyLayer>();
    bench::limit("Refreshing a lobby of 500 rooms", bench::fastestOf(20, [&] { lobby->updateRoomList(); }), FRAME);
}
