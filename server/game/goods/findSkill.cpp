#include "server/game/goods/findSkill.h"

#include "server/game/goods/Units.h"

namespace server {

namespace {

// "" for an ability that leaves the skill alone.
std::string findNewSkill(Tables& tables, const Row& slot)
{
    const std::string level = std::to_string(slot.integer("l"));
    for (const std::string& id : tables.find("ability", slot.text("k")).texts("ability_function_master_id_list")) {
        const Row function = tables.find("ability_function", id);
        const Row growth = tables.find("ability_function_growth", function.text("ability_function_growth_master_id"));
        const auto skills = growth.texts("level_table." + level + ".sub_value_string_list");
        if (function.text("type") == "change_skill" && !skills.empty())
            return skills.front();
    }
    return "";
}

}

Row findSkill(Tables& tables, const Row& owned, const Row& kind)
{
    std::string id = kind.text("skill_master_id");
    for (const Row& slot : owned.list(unit::ABILITIES)) {
        if (!kind.lists("ability_master_id_list", slot.text("k")))
            continue;
        if (const std::string changed = findNewSkill(tables, slot); !changed.empty())
            id = changed;
    }
    return tables.find("skill", id);
}

}
