/*
 * Follows each client from its greeting through a region and a lobby into a room, and passes its
 * requests to the lobby or room concerned. What a client may ask depends on its caller record: the
 * version is set by HELLO, the lobby by SELECT_REGION, and the room by creating or joining one.
 * Whenever a room's members or properties change, the lobby's review is called afterwards, so that
 * its list stays true.
 */
#include "server/relay/Switchboard.h"

#include "engine/relay/Codes.h"

#include <utility>

namespace server {

using namespace relay;
using namespace relay::wire;

namespace {
constexpr char REGION[] = "cn";
constexpr size_t LONGEST_NAME = 128;
constexpr int LAST_EVENT_CODE = 255;
}

Switchboard::Switchboard(Socket& socket, std::string applicationId)
    : socket(socket)
    , applicationId(std::move(applicationId))
    , callers(MOST_CLIENTS)
{
}

void Switchboard::take(Socket::News news, Peer peer, std::string_view packet)
{
    Caller& caller = callers[peer];
    if (news == Socket::News::PACKET) {
        std::optional<Message> request = decode(packet, REQUEST_LIMITS);
        // A packet that can't be decoded and a request that doesn't fit the caller's state get the
        // same refusal.
        if (!request || !serve(caller, std::move(*request)))
            answer(caller, Kind::REFUSED, code::BAD_REQUEST);
        return;
    }

    // Any news other than a packet starts the record afresh. The room and the lobby must be left
    // first, as the record holds the only way to them. Clearing it also lets go of the lobby,
    // which tidy may then discard.
    if (caller.room)
        leave(caller, true);
    if (caller.lobby)
        caller.lobby->removeWatcher(peer);
    caller = { .peer = peer };
}

void Switchboard::tidy()
{
    for (auto& [version, lobby] : lobbies)
        lobby->tidy();
    // A count of 1 means that only this map still holds the lobby. The loop above has already
    // removed expired rooms, so a lobby can go in the same round as its last room.
    std::erase_if(lobbies, [](auto& each) { return each.second.use_count() == 1 && each.second->getRoomCount() == 0; });
}

void Switchboard::closeLobbies()
{
    for (auto& [version, lobby] : lobbies)
        lobby->close();
}

bool Switchboard::serve(Caller& caller, Message request)
{
    const Hashtable& fields = request.fields;
    // Creating and joining need a lobby and no current room; otherwise a second room would replace
    // the first without leaving it.
    const bool isOutside = caller.lobby && !caller.room;
    switch (request.kind) {
    case Kind::HELLO: return !caller.version && greet(caller, fields);
    case Kind::SELECT_REGION: return caller.version && !caller.lobby && welcome(caller, fields);
    case Kind::RAISE_EVENT: return caller.room && raise(caller, std::move(request.fields));
    case Kind::CHANGE_ROOM: return caller.room && change(caller, fields);
    case Kind::CREATE_ROOM:
        // Only a failure is answered here. On success the code is 0, and HostedRoom::admit has
        // already sent the answer with the room's contents.
        if (const int code = isOutside ? create(caller, fields) : code::BAD_REQUEST)
            answer(caller, Kind::CREATED, code);
        return true;
    case Kind::JOIN_ROOM:
        if (const int code = isOutside ? join(caller, fields.getText(NAME)) : code::BAD_REQUEST)
            answer(caller, Kind::JOINED, code);
        return true;
    case Kind::LEAVE_ROOM:
        // Leaving without being in a room is accepted and changes nothing.
        if (caller.room)
            leave(caller, false);
        return true;
    default: return false;
    }
}

bool Switchboard::greet(Caller& caller, const Hashtable& request)
{
    if (request.getText(APPLICATION) != applicationId) {
        // The version stays unset, so the client may send another HELLO.
        answer(caller, Kind::WELCOME, code::UNKNOWN_APPLICATION);
        return true;
    }
    caller.version = request.getText(VERSION).substr(0, LONGEST_NAME);
    socket.send(caller.peer, encode({ Kind::REGIONS, { { CONTENT, Hashtable::listOf(std::array{ REGION }) } } }));
    return true;
}

bool Switchboard::welcome(Caller& caller, const Hashtable& request)
{
    const bool isKnownRegion = request.getText(NAME) == REGION;
    answer(caller, Kind::WELCOME, isKnownRegion ? code::OK : code::UNKNOWN_REGION);
    // Without a lobby the client can still select another region.
    if (!isKnownRegion)
        return true;

    auto& lobby = lobbies[*caller.version];
    // The first client of a version creates its lobby, and later ones share it. The pointer is
    // kept both in the map and with the caller, which is what tidy counts.
    caller.lobby = lobby = lobby ? lobby : std::make_shared<Lobby>(socket);
    caller.watchesLobby = request.getBool(JOINS_LOBBY);
    if (caller.watchesLobby)
        lobby->addWatcher(caller.peer);
    return true;
}

int Switchboard::create(Caller& caller, const Hashtable& request)
{
    // The room is built and checked on its own, so a refused request leaves the lobby untouched.
    // Its first properties pass through the same apply, and so the same limits, as later changes.
    HostedRoom room(socket, request);
    if (room.getName().empty() || room.getName().size() > LONGEST_NAME || !room.apply(request))
        return code::BAD_REQUEST;
    if (caller.lobby->find(room.getName()))
        return code::ROOM_NAME_TAKEN;
    if (caller.lobby->getRoomCount() >= MOST_TABLE_ENTRIES)
        return code::RELAY_FULL;

    // Until its first member is in, a room is empty and may already count as expired. It must
    // therefore be entered before review or tidy sees it.
    enter(caller, caller.lobby->add(std::move(room)), Kind::CREATED);
    return code::OK;
}

int Switchboard::join(Caller& caller, const std::string& name)
{
    HostedRoom* room = caller.lobby->find(name);
    const int obstacle = room ? room->findObstacle() : code::NO_SUCH_ROOM;
    if (obstacle == code::OK)
        enter(caller, *room, Kind::JOINED);
    return obstacle;
}

void Switchboard::enter(Caller& caller, HostedRoom& room, Kind answer)
{
    // Comes off the watchers first, so that a player inside a room gets no lists.
    caller.lobby->removeWatcher(caller.peer);
    // The pointer stays good while the player is inside: entries of the lobby's map don't move,
    // and a room with members doesn't expire.
    caller.room = &room;
    caller.playerNr = room.admit(caller.peer, answer);
    caller.lobby->review(room);
}

void Switchboard::leave(Caller& caller, bool wasCutOff)
{
    HostedRoom& room = *std::exchange(caller.room, nullptr);
    room.dismiss(caller.playerNr, wasCutOff);
    // May destroy the room, for instance at once when its time to live is 0, so nothing may use it
    // after this line.
    caller.lobby->review(room);
    // Follows the review, so that the list sent to the returning player already shows the
    // departure. One who was cut off isn't there to receive it.
    if (caller.watchesLobby && !wasCutOff)
        caller.lobby->addWatcher(caller.peer);
}

bool Switchboard::raise(Caller& caller, Hashtable request)
{
    if (request.getInt(CODE) < 0 || request.getInt(CODE) > LAST_EVENT_CODE)
        return false;
    caller.room->passOn(caller.playerNr, std::move(request));
    return true;
}

bool Switchboard::change(Caller& caller, const Hashtable& request)
{
    // Goes out either way, so it doesn't tell whether the change was applied; a change that is too
    // large is followed by PROPERTIES_FULL.
    socket.send(caller.peer, encode({ Kind::CHANGE_CONFIRMED }));
    if (!caller.room->apply(request)) {
        answer(caller, Kind::REFUSED, code::PROPERTIES_FULL);
        return true;
    }
    // Only the other members are told, as the sender knows its own change.
    caller.room->announce(caller.playerNr, request);
    caller.lobby->review(*caller.room);
    return true;
}

void Switchboard::answer(const Caller& caller, Kind kind, int code)
{
    socket.send(caller.peer, encode({ kind, { { CODE, code } } }));
}

}
