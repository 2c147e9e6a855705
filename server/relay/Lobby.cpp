/*
 * Holds rooms by name, together with what was last listed of each, and sends the list to its
 * watchers. Changes are noted by review and go out with the next tidy, so many changes cost one
 * message. The encoded list is kept until a listing changes.
 */
#include "server/relay/Lobby.h"

#include <utility>

namespace server {

using namespace relay;
using namespace relay::wire;

Lobby::Lobby(Socket& socket)
    : socket(socket)
{
}

void Lobby::addWatcher(Peer peer)
{
    watchers.insert(peer);
    socket.send(peer, getListPacket());
}

void Lobby::close()
{
    for (Peer peer : std::exchange(watchers, {}))
        socket.send(peer, encode({ Kind::LOBBY_CLOSED }));
}

HostedRoom* Lobby::find(const std::string& name)
{
    const auto found = rooms.find(name);
    return found == rooms.end() ? nullptr : &found->second;
}

HostedRoom& Lobby::add(HostedRoom room)
{
    // Copied first, because the room is moved from in the next line.
    const std::string name = room.getName();
    return rooms.emplace(name, std::move(room)).first->second;
}

void Lobby::review(const HostedRoom& room)
{
    // The room is destroyed here, so a caller mustn't touch its reference after review.
    if (room.hasExpired())
        return remove(room.getName());

    if (room.isEmpty())
        emptyRooms.insert(room.getName());
    else
        emptyRooms.erase(room.getName());

    Hashtable listing = room.describeForLobby();
    // An unknown room starts with an empty listing, so a new hidden one makes no news.
    if (listing == listings[room.getName()])
        return;
    listings[room.getName()] = std::move(listing);
    listPacket.clear();
    hasNews = true;
}

// Takes a copy of the name, since the caller's may lie inside the room that is erased.
void Lobby::remove(std::string name)
{
    if (listings[name].getSize() > 0) {
        listPacket.clear();
        hasNews = true;
    }
    listings.erase(name);
    emptyRooms.erase(name);
    rooms.erase(name);
}

void Lobby::tidy()
{
    // Goes through a copy because remove erases from emptyRooms.
    for (const std::string& name : std::set(emptyRooms)) {
        if (rooms.at(name).hasExpired())
            remove(name);
    }

    if (!std::exchange(hasNews, false))
        return;
    for (Peer peer : watchers)
        socket.send(peer, getListPacket());
}

const std::string& Lobby::getListPacket()
{
    if (!listPacket.empty())
        return listPacket;

    Hashtable list;
    for (const auto& [name, listing] : listings) {
        if (listing.getSize() > 0)
            list.put(list.getSize(), listing);
    }
    Message message{ Kind::ROOM_LIST };
    message.fields.put(CONTENT, std::move(list));
    return listPacket = encode(message);
}

}
