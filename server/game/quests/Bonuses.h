#pragma once

#include "game/battle/rules/formulas/RunBonuses.h"
#include "server/game/quests/Run.h"

namespace server {

// What the player's duels and monthly ticket add to the run's gains.
korvan::RunBonuses findBonuses(const Call& call, const Run& run);

}
