/*
 * Keeps the members and properties of one room and sends its members what happens there. Players
 * are known by numbers that admit hands out, and messages to the whole room go through tellAll. A
 * change is first measured by apply and then, as a separate step, sent on by announce. When
 * members leave, dismiss notes the time, from which hasExpired tells when an empty room may go.
 */
#include "server/relay/HostedRoom.h"

#include "engine/relay/Codes.h"

#include <algorithm>

namespace server {

using namespace relay;
using namespace relay::wire;

namespace {

constexpr int MOST_PLAYERS = 255;
constexpr int LONGEST_TIME_TO_LIVE = 60'000; // milliseconds
constexpr int MOST_LISTED_BYTES = 1536; // so that the list of a full relay fits in one message

std::chrono::milliseconds readTimeToLive(const Hashtable& request, Field field)
{
    // A negative time counts as 0 and a long one is cut: 90000 becomes 60000.
    return std::chrono::milliseconds(std::clamp(request.getInt(field), 0, LONGEST_TIME_TO_LIVE));
}

size_t readMaxPlayers(const Hashtable& request)
{
    const int wanted = request.getInt(MAX_PLAYERS);
    // A wish of 0 or less means no limit of its own, which comes to 255.
    return wanted > 0 ? std::min(wanted, MOST_PLAYERS) : MOST_PLAYERS;
}

int bytesOf(const Hashtable::Entry& property)
{
    // The property is measured inside a message of its own, so whatever that message adds is
    // counted once for each property.
    return static_cast<int>(encode({ Kind::ROOM_CHANGED, Hashtable(std::vector{ property }) }).size());
}

}

HostedRoom::HostedRoom(Socket& socket, const Hashtable& request)
    : socket(socket)
    , name(request.getText(NAME))
    , maxPlayers(readMaxPlayers(request))
    , listedKeys(request.getTable(LISTED_KEYS))
    , seatTimeToLive(readTimeToLive(request, PLAYER_TIME_TO_LIVE))
    , timeToLive(readTimeToLive(request, ROOM_TIME_TO_LIVE))
{
}

int HostedRoom::findObstacle() const
{
    if (!isOpen)
        return code::ROOM_CLOSED;
    // Seats whose time is over are passed by here and erased in dismiss. With room for 4, 3
    // members and 1 held seat make 3 + 1 >= 4, so the room is full.
    const size_t held = std::ranges::count_if(seatsHeldUntil, [](auto end) { return Clock::now() < end; });
    return members.size() + held >= maxPlayers ? code::ROOM_FULL : code::OK;
}

int HostedRoom::admit(Peer peer, Kind answer)
{
    // Numbers only rise, so one that has been used isn't given to a later player. The newcomer is
    // entered first and therefore finds itself in the list, and it also gets the PLAYER_JOINED
    // that follows its answer.
    members[++lastNumber] = peer;
    const Hashtable numbers = Hashtable::listOf(members, [](const auto& member) { return member.first; });
    socket.send(peer,
        encode({ answer,
            { { CODE, code::OK }, { NAME, name }, { PLAYER, lastNumber }, { PLAYERS, numbers }, { IS_OPEN, isOpen },
                { IS_VISIBLE, isVisible }, { PROPERTIES, properties } } }));
    tellAll({ Kind::PLAYER_JOINED, { { PLAYER, lastNumber } } });
    return lastNumber;
}

void HostedRoom::dismiss(int playerNr, bool wasCutOff)
{
    members.erase(playerNr);
    // Set at each departure, but it counts only once nobody is left.
    emptySince = Clock::now();

    const bool keepsSeat = wasCutOff && seatTimeToLive.count() > 0;
    std::erase_if(seatsHeldUntil, [](auto end) { return Clock::now() >= end; });
    if (keepsSeat)
        seatsHeldUntil.push_back(Clock::now() + seatTimeToLive);
    tellAll({ Kind::PLAYER_LEFT, { { PLAYER, playerNr }, { IS_INACTIVE, keepsSeat } } });
}

void HostedRoom::passOn(int senderNr, Hashtable fields)
{
    // The same field names the target on the way in and the sender on the way out, so it must be
    // read before it is overwritten. Target 0 means everyone but the sender; an event for a number
    // that isn't in the room is dropped.
    const int target = fields.getInt(PLAYER);
    const bool isReliable = fields.getBool(IS_RELIABLE);
    fields.put(PLAYER, senderNr);
    const Message event{ Kind::EVENT, std::move(fields) };

    if (target == 0)
        tellAll(event, senderNr, isReliable);
    else if (const auto member = members.find(target); member != members.end())
        socket.send(member->second, encode(event), isReliable);
}

bool HostedRoom::apply(const Hashtable& change)
{
    // The new totals are worked out on the side, so that a refusal leaves the room as it was. A
    // replaced property counts by its difference: with 300 bytes in total, going from 40 to 55
    // gives 300 + 55 - 40 = 315. Only a new key raises the count.
    Hashtable sizes;
    int count = properties.getSize();
    int bytes = propertyBytes;
    for (const auto& property : change.getTable(PROPERTIES).getEntries()) {
        const auto key = property.getKey();
        sizes.put(key, bytesOf(property));
        count += !properties.contains(key);
        bytes += sizes.getInt(key) - propertySizes.getInt(key);
    }
    if (count > MOST_TABLE_ENTRIES || bytes > static_cast<int>(REQUEST_LIMITS.bytes))
        return false;

    propertyBytes = bytes;
    propertySizes.merge(sizes);
    applyChange(change, isOpen, isVisible, properties);
    return true;
}

void HostedRoom::announce(int senderNr, const Hashtable& change)
{
    tellAll({ Kind::ROOM_CHANGED, change }, senderNr);
}

Hashtable HostedRoom::describeForLobby() const
{
    if (!isVisible)
        return {};

    Hashtable listed;
    int bytes = 0;
    for (const auto& key : listedKeys.getEntries()) {
        const std::string& text = key.value.asText();
        // A key that is listed twice would otherwise have its bytes counted twice.
        if (!properties.contains(text) || listed.contains(text))
            continue;
        bytes += propertySizes.getInt(text);
        // A room that shows too much is left out of the list as a whole, not shortened.
        if (bytes > MOST_LISTED_BYTES)
            return {};
        listed.put(text, properties.get(text));
    }
    return { { NAME, name }, { PLAYERS, static_cast<int>(members.size()) }, { PROPERTIES, listed } };
}

void HostedRoom::tellAll(const Message& message, int exceptNr, bool isReliable)
{
    // Encoded once, however many members receive it.
    const std::string packet = encode(message);
    for (const auto& [number, peer] : members) {
        if (number != exceptNr)
            socket.send(peer, packet, isReliable);
    }
}

}
