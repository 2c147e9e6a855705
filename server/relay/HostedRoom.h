#pragma once

#include "engine/relay/wire/Message.h"
#include "engine/relay/wire/Socket.h"

#include <map>

namespace server {

// One room of the relay: its members and its properties. It tells its members all that happens, in one order.
class HostedRoom {
public:
    using Peer = relay::wire::Socket::Peer;
    using Clock = std::chrono::steady_clock;

    // Empty and without properties, but otherwise as a request to create it describes it.
    HostedRoom(relay::wire::Socket& socket, const relay::Hashtable& request);

    const std::string& getName() const { return name; }

    // Why nobody can join now; OK when somebody can.
    int findObstacle() const;
    // Answers the newcomer with a message of that kind, and returns its number.
    int admit(Peer peer, relay::wire::Kind answer);
    void dismiss(int playerNr, bool wasCutOff);

    void passOn(int senderNr, relay::Hashtable event);
    // False, with nothing changed, when the properties would grow too large to hand to a newcomer.
    bool apply(const relay::Hashtable& change);
    void announce(int senderNr, const relay::Hashtable& change);

    // What the lobby shows of it; empty while it is hidden.
    relay::Hashtable describeForLobby() const;

    bool isEmpty() const { return members.empty(); }
    bool hasExpired() const { return isEmpty() && Clock::now() >= emptySince + timeToLive; }

private:
    void tellAll(const relay::wire::Message& message, int exceptNr = 0, bool isReliable = true);

    relay::wire::Socket& socket;
    std::string name;
    size_t maxPlayers;
    relay::Hashtable listedKeys;
    std::chrono::milliseconds seatTimeToLive;
    std::chrono::milliseconds timeToLive;

    bool isOpen = true;
    bool isVisible = true;
    relay::Hashtable properties;
    relay::Hashtable propertySizes; // each one's bytes, so that a change costs no more than what it changes
    int propertyBytes = 0;
    std::map<int, Peer> members; // by number; the first is the master
    int lastNumber = 0;
    std::vector<Clock::time_point> seatsHeldUntil;
    Clock::time_point emptySince;
};

}
