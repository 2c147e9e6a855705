#pragma once

#include "server/game/quests/Run.h"

// What a start decides, with the weights of the section's campaigns.
namespace server {

int getStaminaCost(const Call& call, const Run& run);

// An "enemy_list": one enemy for each battle, with what it yields. Its drop is drawn later, for each player.
korvan::JsonPtr drawEnemies(const Call& call, const Run& run);

// The run's "drawn" for the call's player: these enemies with their drops, the boxes, and the rewards of a clear.
korvan::JsonPtr drawRewards(const Call& call, const Run& run, const json_t* enemies);

}
