/*
 * Raises one ability of a unit by a single level. raiseAbility finds the unit and the ability's
 * slot, checks the level asked for, lets payForGrowth collect the price, and only then writes the
 * level and the new total.
 */
#include "server/game/Area.h"
#include "server/game/goods/Units.h"

namespace server {

namespace {

// A unit that transforms has the abilities of both its forms.
bool hasAbility(Tables& tables, const std::string& kindId, const std::string& abilityId)
{
    const Row transformation = tables.find("unit_transformation", kindId);
    const Row otherForm = tables.find("unit", transformation.text("after_transformation_unit_master_id"));
    return tables.find("unit", kindId).lists("ability_master_id_list", abilityId)
        || otherForm.lists("ability_master_id_list", abilityId);
}

// The unit's slot for it; a new one while the ability sleeps.
Row openSlot(const Row& owned, const std::string& abilityId)
{
    // A new slot starts at level 0, so the first raise must ask for level 1. The slot returned
    // comes from the unit's own list, since raiseAbility writes the level into it.
    for (const Row& slot : owned.list(unit::ABILITIES)) {
        if (slot.text("k") == abilityId)
            return slot;
    }
    const Row added = json::object({ { "k", abilityId }, { "l", 0 } });
    owned.append(unit::ABILITIES, added.get());
    return owned.list(unit::ABILITIES).back();
}

void raiseAbility(Call& call)
{
    const Row owned = findUnitToRaise(call);
    const std::string abilityId = call.params.text("ability_master_id");
    require(
        hasAbility(call.tables, owned.text(unit::MASTER_ID), abilityId), BAD_REQUEST, "the unit has no such ability");
    const Row ability = call.tables.find("ability", abilityId);
    const Row slot = openSlot(owned, abilityId);
    const int level = call.params.integer("ability_level");
    // From level 3 only 4 is accepted. If the same request comes again after that, it finds 4 and
    // is refused before anything is paid.
    require(level == slot.integer("l") + 1 && level <= ability.integer("max_level"), BAD_REQUEST,
        "the ability's next level is another");

    const Row steps = call.tables.find("ability_wakeup", ability.text("ability_wakeup_master_id"));
    const Row step = steps.object("level_table").object(std::to_string(level));
    require(step, BAD_REQUEST, "nobody knows what that level takes");
    payForGrowth(call, step);
    slot.set("l", level);
    // Summed afresh over all slots, after the new level is set: levels 4, 2 and 0 give 6.
    int total = 0;
    for (const Row& each : owned.list(unit::ABILITIES))
        total += each.integer("l");
    owned.set(unit::ABILITY_TOTAL_LEVEL, total);
    call.send("unit_box", owned);
}

}

Area areaOfAbilities()
{
    return { { { "ability_compose", raiseAbility } } };
}

}
