#pragma once

#include "game/battle/room/PhotonManager.h"
#include "game/battle/room/events/RoomEvent.h"
#include "server/relay/Relay.h"
#include "tests/support/RelayPeer.h"

namespace support {

// The game's room client in a real room, on a relay of its own, with peers that the test plays. It comes after a
// signed-in player and the sample tables, and after the LocalServer if there is one.
//
//     Screen screen;
//     SharedRoom room;
//     room.host();                                         // or joinAsGuest(), or hostRaid(quest), joinRaid(quest, hp)
//     RelayPeer& ann = room.addPeer("Ann");                // with units 1 to 5; her record is there on return
//     room.sendParty(ann, { .hp = 50, .maxHp = 100 });
//     ann.send(RoomEvent::STAMP_ON_BIKE_SCENE, { { RoomKeys::_pStampIdKey, "1" } });
//     room.settle();                                       // everybody has heard everything; no frame has run
//     EXPECT_EQ(ann.received(RoomEvent::DAMAGE).size(), 1u);
//     ann.client.disconnect();                             // or room.loseRelay()
class SharedRoom {
public:
    using Units = std::vector<std::string>;
    static inline const Units USUAL_UNITS = { "1", "2", "3", "4", "5" };
    // What the local server announces, which the game's client may or may not have heard by now.
    static constexpr char VERSION[] = "local";

    SharedRoom();
    ~SharedRoom();

    // Each leaves the game's client in the room: as its master, or as the guest of the peer that is returned.
    void host(const std::string& questId = "20001");
    RelayPeer& joinAsGuest(
        const std::string& hostName = "Host", const Units& units = USUAL_UNITS, const std::string& id = "");
    void hostRaid(const std::shared_ptr<korvan::BikeQuest>& quest);
    RelayPeer& joinRaid(const std::string& raidId, int bossHp);

    // Joins the room and, outside a raid, says who it is. Its user id is its name unless it has another.
    RelayPeer& addPeer(const std::string& name, const Units& units = USUAL_UNITS, const std::string& id = "");
    // Only as far as the lobby.
    RelayPeer& connectPeer();
    void connectGame();
    // In the order in which they came.
    std::deque<RelayPeer>& getPeers() { return peers; }

    static relay::Hashtable describePlayer(
        const std::string& name, const Units& units = USUAL_UNITS, const std::string& id = "");
    void sendParty(RelayPeer& peer, const korvan::PhotonRemotePlayer& party);

    // Both service the game's client without running a frame.
    void settle();
    [[nodiscard]] bool waitUntil(const std::function<bool()>& holds);

    // Returns when the game's client has noticed.
    void loseRelay();
    // A new relay without rooms. The peers are gone, and a game that was in a room is reset.
    void restartRelay();
    int getPort() const { return port; }

    korvan::PhotonManager& game = *korvan::PhotonManager::getInstance();

private:
    void await(const std::function<void(std::function<void()> onSuccess, std::function<void()> onFailure)>& operation);

    std::unique_ptr<server::Relay> relay;
    int port = 0;
    std::deque<RelayPeer> peers;
    int rounds = 0;
};

}
