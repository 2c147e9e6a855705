#pragma once

#include "server/game/Call.h"

// The bikes that a player owns one by one. Their parts and skins are goods, and are given through Goods.h.
namespace server {

// Refuses when the garage is full.
Row addBike(Call& call, const std::string& skinId, const std::string& mainPartsId);

bool isBikeInDeck(const Player& player, const std::string& bikeId);

}
