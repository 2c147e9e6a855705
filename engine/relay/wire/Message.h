#pragma once

#include "engine/relay/Hashtable.h"

#include <optional>

// What clients and the relay say to one another. Each message is one packet: its kind and a table, in MessagePack.
namespace relay::wire {

enum class Kind {
    // To the relay
    HELLO, // APPLICATION, VERSION, the user's NAME
    SELECT_REGION, // NAME, JOINS_LOBBY
    CREATE_ROOM, // NAME, MAX_PLAYERS, LISTED_KEYS, both times to live, and a change
    JOIN_ROOM, // NAME
    LEAVE_ROOM,
    RAISE_EVENT, // CODE, CONTENT, IS_RELIABLE, the target PLAYER
    CHANGE_ROOM, // a change: any of IS_OPEN, IS_VISIBLE and PROPERTIES

    // From it
    REGIONS, // CONTENT: their names
    WELCOME, // CODE
    ROOM_LIST, // CONTENT: each room's NAME, count of PLAYERS and PROPERTIES
    LOBBY_CLOSED,
    CREATED, // CODE; when that is OK: NAME, the local PLAYER, all PLAYERS, and the room as one change
    JOINED, // likewise
    PLAYER_JOINED, // PLAYER
    PLAYER_LEFT, // PLAYER, IS_INACTIVE
    EVENT, // CODE, CONTENT, the sending PLAYER
    ROOM_CHANGED, // another member's change
    CHANGE_CONFIRMED, // the place of the receiver's own change among them
    REFUSED, // CODE

    LINE_ENDED, // CODE. Never travels: it is a line's last word to its client.
};

enum Field : int {
    CODE,
    PLAYER,
    IS_RELIABLE,
    CONTENT,
    NAME,
    APPLICATION,
    VERSION,
    JOINS_LOBBY,
    MAX_PLAYERS,
    LISTED_KEYS,
    PLAYER_TIME_TO_LIVE,
    ROOM_TIME_TO_LIVE,
    IS_OPEN,
    IS_VISIBLE,
    PROPERTIES,
    PLAYERS,
    IS_INACTIVE,
};

struct Message {
    Kind kind;
    Hashtable fields = {};
};

struct Limits {
    size_t bytes;
    size_t depth;
};

// A client takes more than the relay does, so that nothing which the relay has taken is too much when it is passed on.
inline constexpr Limits REQUEST_LIMITS{ .bytes = 512 << 10, .depth = 10 };
inline constexpr Limits ANSWER_LIMITS{ .bytes = 4 << 20, .depth = 14 };
inline constexpr int MOST_TABLE_ENTRIES = 2048;

std::string encode(const Message& message);

// Nothing for what is cut, beyond the limits or no message. Texts come out as valid UTF-8, and entries that a table
// can't hold are left out.
std::optional<Message> decode(std::string_view bytes, Limits limits);

// What a change does to a room, in the relay and in each member alike.
void applyChange(const Hashtable& change, bool& isOpen, bool& isVisible, Hashtable& properties);

}
