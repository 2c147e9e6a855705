/*
 * Picks a unit's skill from its kind and the effects of its abilities.
 */
#include "server/game/goods/findSkill.h"

#include "server/game/goods/findEffects.h"

namespace server {

Row findSkill(Tables& tables, const Row& owned, const Row& kind)
{
    std::string id = kind.text("skill_master_id");
    for (const Row& change : findEffects(tables, owned, kind, "change_skill")) {
        // Of several changes the last one wins; an empty list changes nothing.
        if (const auto skills = change.texts("sub_value_string_list"); !skills.empty())
            id = skills.front();
    }
    return tables.find("skill", id);
}

}
