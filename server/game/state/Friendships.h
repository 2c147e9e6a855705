#pragma once

#include "server/game/state/Player.h"

// A friendship is noted on both players, so that neither's list needs a search of the store.
namespace server {

// The setting whose status counts the places for friends that the player has bought.
constexpr char ADDED_FRIEND_SLOTS_SETTING[] = "5";

void befriend(const Player& one, const Player& other, std::time_t now);
bool areFriends(const Player& one, const std::string& otherId);

// The sc2 that a won ride with the other's unit, or beside the other, brings.
int getTip(const Player& player, const std::string& otherId);

// By the friend's id: "created_at", and whatever else this player notes of the friend.
Row getFriendships(const Player& player);

}
