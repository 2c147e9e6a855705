/*
 * Sorts used-up units into two request parameters: ids for the units that have one, and counts by
 * kind for the rest.
 */
#include "game/master/owned/addUsedUnits.h"

#include "game/master/owned/Unit2.h"
#include "game/net/GameServerRequest.h"

#include <map>

namespace korvan {

void addUsedUnits(GameServerRequest& request, const std::vector<std::shared_ptr<Unit2>>& units)
{
    std::vector<std::string> unitIds;
    // Units with the ids "7", "" and "", the last two of kind "A", send the id "7" and one stack
    // of "A" with quantity 2.
    std::map<std::string, int> pieces;
    for (const auto& unit : units) {
        // Only a unit of the box has an id.
        if (unit->getID().empty())
            ++pieces[unit->getUnitMasterId()];
        else
            unitIds.push_back(unit->getID());
    }

    std::vector<JsonPtr> stacks;
    for (const auto& [kind, count] : pieces)
        stacks.push_back(json::object({ { "unit_master_id", kind }, { "quantity", count } }));
    request.addParam("material_unit_ids", unitIds);
    request.addParam("materials", stacks);
}

}
