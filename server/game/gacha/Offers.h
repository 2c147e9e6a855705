#pragma once

#include "server/game/Call.h"

// Which gachas the player may draw from now, by the rules that GachaUtil has on the device.
namespace server {

bool isOffered(Call& call, const Row& gacha);

// Whether the content host's maintenance file closes it.
bool isUnderMaintenance(Call& call, const Row& gacha);

// The player's draws from it: "count", "single" and "multiple". False before the first one.
Row findDraws(const Player& player, const std::string& gachaId);
void countDraw(Call& call, const std::string& gachaId, bool isSingle);

// Whether it is open, and the player has the quests that it asks for.
bool isRingShopOpen(Call& call, const Row& shop);

}
