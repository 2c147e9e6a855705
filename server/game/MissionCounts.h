#pragma once

#include "server/game/Call.h"

namespace server {

// How far the calling player is with what a mission's row names in "conditions". 0 for a word that isn't known.
int countCondition(Call& call, std::string_view condition);

// For the condition "rewards_today".
void noteMissionReward(Call& call);

}
