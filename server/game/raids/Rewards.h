#pragma once

#include "server/game/raids/Raid.h"

namespace server {

// Pays the call's player for a raid that is over, once, and answers what it was. Asked again it answers the same.
void earnReward(Call& call, const Raid& raid);

}
