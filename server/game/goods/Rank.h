#pragma once

#include "server/game/Call.h"

// The player's level, and the stamina that goes with it. Paths give and take both through Goods.h.
namespace server {

// The row of the player's level: "max_stamina", "max_cost", "max_number_of_friends", "next_experience".
Row getLimits(const Call& call);

// Counts up what has come back since "stamina_updated_at", and keeps the part of a point that has run.
void regenerateStamina(const Call& call);

// A new level fills the stamina. Returns what was taken in, which is less at the last level.
int addExperience(Call& call, int experience);

}
