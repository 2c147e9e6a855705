#pragma once

#include "game/battle/rules/BattleRecords.h"

namespace korvan {

// For a unit whose skill has just begun to charge again: a recharge buff of the party takes turns off its wait, but
// never the last.
void shortenNewWait(const std::shared_ptr<BikeUnit>& unit);

}
