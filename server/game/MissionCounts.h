#pragma once

#include "server/game/Call.h"

namespace server {

// How far the calling player is with what a mission's row names in "conditions", when the mission began at `start`. 0
// for a word that isn't known.
int countCondition(Call& call, std::string_view condition, std::time_t start);

// For the condition "rewards_today".
void noteMissionReward(Call& call);

}
