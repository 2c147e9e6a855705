#pragma once

#include "server/game/Call.h"

// A friendship is noted on both players, so that neither's list needs a search of the store. The rows of "friend_box"
// and "friend_request_box" are described anew whenever they are sent.
namespace server {

// The setting whose status counts the places for friends that the player has bought.
constexpr char ADDED_FRIEND_SLOTS_SETTING[] = "5";

constexpr char FRIEND_BOX[] = "friend_box";
constexpr char REQUEST_BOX[] = "friend_request_box";

constexpr int ALREADY_FRIENDS = 10460101;
constexpr int THEIR_BOX_IS_FULL = 10460102;
constexpr int OWN_BOX_IS_FULL = 10460103;
constexpr int ALREADY_ASKED = 10460104;
constexpr int NO_SUCH_FRIEND = 10460107;
constexpr int NO_SUCH_REQUEST = 10460108;

// The other side hears of either with its next answer.
void befriend(const Player& one, const Player& other, std::time_t now);
void unfriend(const Player& one, const Player& other);
void tellFriendNews(Call& call);
bool areFriends(const Player& one, const std::string& otherId);

bool hasRoomForFriend(const Call& call);
// Refuses the call when either of the two has no room.
void requireRoomForFriend(const Call& call, const Player& other);

// A friend of the call's player as of now, as "friend_box" shows one.
Row describeFriend(const Call& call, const Player& other);
void updateFriends(Call& call); // all of them

constexpr int TIP_FROM_A_STRANGER = 5;

// The sc2 that a won ride with the other's unit, or beside the other, brings.
int getTip(const Player& player, const std::string& otherId);

// By the friend's id: "created_at", and whatever else this player notes of the friend.
Row getFriendships(const Player& player);

}
