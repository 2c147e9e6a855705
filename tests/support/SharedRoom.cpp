/*
 * Runs a relay on this machine and leads the game's room client and the test's peers through it.
 * Creating and joining rooms go through await, which services the client until one of its two
 * callbacks has fired. Once everybody is in, settle passes a counter through the room's properties
 * to make sure that all earlier events have been heard. The game's client is a singleton, so its
 * room and raid state have to be cleared when this object goes.
 */
#include "tests/support/SharedRoom.h"

#include "engine/dispatch/Queue.h"
#include "game/base/Deployment.h"
#include "game/battle/room/events/playerDataPayload.h"
#include "game/battle/room/raid/raidProperties.h"

namespace support {

using namespace korvan;

namespace {
constexpr char ROUND_KEY[] = "round";
}

SharedRoom::SharedRoom()
{
    PhotonManager::setPhotonVersionName(VERSION);
    restartRelay();
}

SharedRoom::~SharedRoom()
{
    game.reset();
    game.setIsRaid(false);
}

void SharedRoom::restartRelay()
{
    if (game.isInRoom())
        game.reset();
    // The peers go before the relay that they are connected to is replaced.
    peers.clear();
    // Port 0 lets the system choose a free port, so the real one is read back for the peers and
    // for the game's deployment.
    relay = server::Relay::open(0, RelayPeer::APPLICATION);
    port = relay->getPort();
    Deployment deployment = Deployment::current();
    deployment.relayHost = "127.0.0.1:" + std::to_string(port);
    deployment.relayAppId = RelayPeer::APPLICATION;
    // Background work has to end first, so that the deployment isn't swapped in the middle of it.
    EXPECT_TRUE(RelayPeer::waitFor([] { return !engine::hasBackgroundWork(); }));
    Deployment::install(deployment);
}

void SharedRoom::loseRelay()
{
    relay.reset();
    EXPECT_TRUE(waitUntil([this] { return !game.isInRoom(); }));
}

bool SharedRoom::waitUntil(const std::function<bool()>& holds)
{
    return RelayPeer::waitFor([&] {
        // Callbacks can only arrive while the client is serviced, so that comes before each check.
        // The 0 lets no time pass.
        game.updatePhoton(0);
        return holds();
    });
}

void SharedRoom::await(const std::function<void(std::function<void()>, std::function<void()>)>& operation)
{
    // Shared with the callbacks, which may outlive this call if the wait gives up. Empty means no
    // answer yet. A failure ends the wait at once and then fails the expectation.
    const auto outcome = std::make_shared<std::optional<bool>>();
    operation([outcome] { *outcome = true; }, [outcome] { *outcome = false; });
    EXPECT_TRUE(waitUntil([&] { return outcome->has_value(); }) && **outcome);
}

void SharedRoom::connectGame()
{
    await([this](auto onSuccess, auto onFailure) { game.connectToPhotonCloud(onSuccess, onFailure); });
}

RelayPeer& SharedRoom::connectPeer()
{
    // A deque keeps references valid when it grows at its end, so peers returned earlier stay
    // usable until restartRelay() clears them.
    return peers.emplace_back(port, RelayPeer::APPLICATION, VERSION);
}

void SharedRoom::host(const std::string& questId)
{
    connectGame();
    await(
        [&](auto onSuccess, auto onFailure) { game.createRoom(onSuccess, onFailure, "", "", "", questId, "1", true); });
}

RelayPeer& SharedRoom::joinAsGuest(const std::string& hostName, const Units& units, const std::string& id)
{
    RelayPeer& master = connectPeer();
    master.create("00042", { .maxPlayers = 3 });
    connectGame();
    await([&](auto onSuccess, auto onFailure) {
        game.joinRoom(onSuccess, onFailure, "00042");
        // The records are exchanged inside the operation, before await looks at the outcome: the
        // host waits for the game's record and only then sends its own.
        EXPECT_TRUE(waitUntil([&] { return !master.received(RoomEvent::USER_DATA).empty(); }));
        master.send(RoomEvent::USER_DATA, describePlayer(hostName, units, id));
    });
    return master;
}

void SharedRoom::hostRaid(const std::shared_ptr<BikeQuest>& quest)
{
    // Stays set after the room is made, since addPeer reads it to leave out the player's record.
    game.setIsRaid(true);
    connectGame();
    await([&](auto onSuccess, auto onFailure) { game.createRaidRoom(onSuccess, onFailure, quest); });
    game.setState(PhotonState::IN_BATTLE);
}

RelayPeer& SharedRoom::joinRaid(const std::string& raidId, int bossHp)
{
    RelayPeer& master = connectPeer();
    master.create(raidId, { .isVisible = false, .properties = raidProperties::write({ .hp = bossHp }, {}) });
    game.setIsRaid(true);
    connectGame();
    await([&](auto onSuccess, auto onFailure) { game.joinRaidRoom(onSuccess, onFailure, onFailure, raidId); });
    game.setState(PhotonState::IN_BATTLE);
    return master;
}

RelayPeer& SharedRoom::addPeer(const std::string& name, const Units& units, const std::string& id)
{
    RelayPeer& peer = connectPeer();
    // The game must be in a room already, because the peer joins by that room's name.
    EXPECT_EQ(peer.join(game.getCurrentRoom()->getName()), relay::code::OK);
    if (!game.getIsRaid())
        peer.send(RoomEvent::USER_DATA, describePlayer(name, units, id));
    settle();
    return peer;
}

relay::Hashtable SharedRoom::describePlayer(const std::string& name, const Units& units, const std::string& id)
{
    relay::Hashtable payload{ { "id", id.empty() ? name : id }, { "name", name }, { "level", 7 },
        { "bikeSkinMasterId", "1" }, { "bikeMainPartsMasterId", "1" }, { "bikeMainPartsLevel", 1 } };
    // The usual units give "unit_master_0" the value "1" at deck position 0, and so on up to
    // "unit_master_4" with "5" at position 4.
    for (int position = 0; position < std::ssize(units); ++position) {
        payload.put(fmt::format("unit_master_{}", position), units[position]);
        payload.put(fmt::format("unit_deck_pos_{}", position), position);
        payload.put(fmt::format("unit_level_{}", position), 5);
        payload.put(fmt::format("unit_skill_level_{}", position), 1);
    }
    return payload;
}

void SharedRoom::sendParty(RelayPeer& peer, const PhotonRemotePlayer& party)
{
    peer.send(RoomEvent::PLAYER_DATA, playerDataPayload::write(party));
}

// A change of the properties keeps its place among the events, so whoever sees it has heard all that came before.
void SharedRoom::settle()
{
    // No room counts as heard, so a client that has left doesn't hold up the wait.
    const auto isHeard = [this](const relay::Room* room) {
        return !room || room->getCustomProperties().getInt(ROUND_KEY) == rounds;
    };
    const auto isWithGame = [this](const RelayPeer& peer) {
        return game.isInRoom() && peer.client.getIsInRoom()
            && peer.getRoom().getName() == game.getCurrentRoom()->getName();
    };

    // Each peer writes a number never used before, and the game must see it before the next is
    // written. With two peers and a count of 0, the peers write 1 and 2; then the game writes 3,
    // which both peers must see.
    for (RelayPeer& peer : peers) {
        if (!isWithGame(peer))
            continue;
        peer.getRoom().mergeCustomProperties({ { ROUND_KEY, ++rounds } });
        EXPECT_TRUE(waitUntil([&] { return isHeard(game.getCurrentRoom()); }));
    }
    game.mergeRoomProperty({ { ROUND_KEY, ++rounds } });
    // Membership is checked again on each try, so a peer that drops out meanwhile ends its own
    // wait.
    for (RelayPeer& peer : peers)
        EXPECT_TRUE(waitUntil([&] { return !isWithGame(peer) || isHeard(&peer.getRoom()); }));
}

}
