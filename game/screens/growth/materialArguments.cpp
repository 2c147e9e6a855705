/*
 * Sorts materials into two request parameters, one of ids and one of counted stacks.
 */
#include "game/screens/growth/materialArguments.h"

#include "game/master/owned/Unit2.h"
#include "game/net/GameServerRequest.h"

#include <map>

namespace korvan {

void addMaterialArguments(GameServerRequest& request, const std::vector<std::shared_ptr<Unit2>>& materials)
{
    std::vector<std::string> unitIds;
    std::map<std::string, int> pieces;
    for (const auto& unit : materials) {
        // Only a unit of the box has an id.
        if (unit->getID().empty())
            ++pieces[unit->getUnitMasterId()];
        else
            unitIds.push_back(unit->getID());
    }

    // One entry for each kind, in the order of the map's keys: pieces b, a, b give a with quantity
    // 1 and b with 2. Without pieces the list is sent empty.
    std::vector<JsonPtr> stacks;
    for (const auto& [kind, count] : pieces)
        stacks.push_back(json::object({ { "unit_master_id", kind }, { "quantity", count } }));
    request.addParam("material_unit_ids", unitIds);
    request.addParam("materials", stacks);
}

}
