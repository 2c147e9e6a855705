#pragma once

#include "server/relay/HostedRoom.h"

#include <set>

namespace server {

// The rooms of one version of the game, and the players who look at their list.
class Lobby {
public:
    using Peer = HostedRoom::Peer;

    explicit Lobby(relay::wire::Socket& socket);

    // A watcher gets the list at once, and again after every change.
    void addWatcher(Peer peer);
    void removeWatcher(Peer peer) { watchers.erase(peer); }
    void close();

    HostedRoom* find(const std::string& name);
    HostedRoom& add(HostedRoom room);
    // To be called after whatever may have changed how a room is listed, or emptied it.
    void review(const HostedRoom& room);

    // Removes the rooms that have expired, and sends one list for all changes since the last call.
    void tidy();

    size_t getRoomCount() const { return rooms.size(); }

private:
    void remove(std::string name);
    const std::string& getListPacket();

    relay::wire::Socket& socket;
    std::map<std::string, HostedRoom> rooms;
    std::set<std::string> emptyRooms;
    std::map<std::string, relay::Hashtable> listings;
    std::string listPacket; // empty when it has to be made anew
    bool hasNews = false;
    std::set<Peer> watchers;
};

}
