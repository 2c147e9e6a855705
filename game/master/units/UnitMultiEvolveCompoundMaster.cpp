/*
 * Narrows a unit's evolutions to those whose resulting unit is found and says it can be had.
 */
#include "game/master/units/UnitMultiEvolveCompoundMaster.h"

namespace korvan {

std::vector<std::shared_ptr<UnitMultiEvolveMaster>>
UnitMultiEvolveCompoundMaster::getAvailableUnitMultiEvolveMasterList() const
{
    auto evolutions = getExisting<UnitMultiEvolveMaster>(row.unit_multi_evolve_master_ids());
    std::erase_if(evolutions, [](const auto& evolution) {
        const auto result = evolution->getUnitMaster();
        // Testing for null first keeps canBecome from being called on a missing unit.
        return !result || !result->canBecome();
    });
    return evolutions;
}

}
