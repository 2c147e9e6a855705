/*
 * Tests units for rarity, limit breaks and ability levels, and packs the answers into bit flags.
 */
#include "game/master/owned/reasonsToKeep.h"

#include "game/master/owned/Unit2.h"

namespace korvan {

namespace {
constexpr int LOWEST_RARE = 3;
}

int reasonsToKeep(const Unit2& unit)
{
    // Rarity 4, rank 0 and ability total 2 give 1 | 0 | 4 = 5.
    return (unit.getUnitMaster()->getRarity() >= LOWEST_RARE ? IS_RARE : 0)
        | (unit.getLimitBreakRank() > 0 ? HAS_BROKEN_LIMIT : 0)
        | (unit.getAbilityTotalLevel() > 0 ? HAS_AWAKENED_ABILITY : 0);
}

int reasonsToKeep(const std::vector<std::shared_ptr<Unit2>>& units)
{
    // Merged with OR, since adding would turn two rare units (1 + 1) into HAS_BROKEN_LIMIT.
    int reasons = 0;
    for (const auto& unit : units)
        reasons |= unit ? reasonsToKeep(*unit) : 0;
    return reasons;
}

}
