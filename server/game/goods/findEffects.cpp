/*
 * Goes from a unit's ability slots through each ability's functions to their growth tables, and
 * picks the numbers for the slot's level.
 */
#include "server/game/goods/findEffects.h"

#include "server/game/goods/Units.h"

namespace server {

std::vector<Row> findEffects(Tables& tables, const Row& owned, const Row& kind, std::string_view type)
{
    std::vector<Row> effects;
    for (const Row& slot : owned.list(unit::ABILITIES)) {
        // A slot may belong to the unit's other form; only abilities that `kind` lists have an
        // effect.
        if (!kind.lists("ability_master_id_list", slot.text("k")))
            continue;
        for (const std::string& id : tables.find("ability", slot.text("k")).texts("ability_function_master_id_list")) {
            const Row function = tables.find("ability_function", id);
            const Row growth =
                tables.find("ability_function_growth", function.text("ability_function_growth_master_id"));
            if (function.text("type") == type)
                effects.push_back(growth.object("level_table." + std::to_string(slot.integer("l"))));
        }
    }
    return effects;
}

}
