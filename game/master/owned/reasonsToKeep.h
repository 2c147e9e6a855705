#pragma once

#include <memory>
#include <vector>

namespace korvan {

class Unit2;

// Why the player might regret selling a unit or using it up.
enum ReasonToKeep { IS_RARE = 1, HAS_BROKEN_LIMIT = 2, HAS_AWAKENED_ABILITY = 4 };

// Added up. Of several units, all reasons that occur; null is skipped.
int reasonsToKeep(const Unit2& unit);
int reasonsToKeep(const std::vector<std::shared_ptr<Unit2>>& units);

}
