/*
 * Writes a unit into a table under the names that a UnitKeys gives, and builds one from such a
 * table. Reading trusts only ids that have a master row, and holds ranks and levels to the limits
 * those rows set.
 */
#include "game/battle/room/events/unitFields.h"

#include "game/battle/room/events/peerValues.h"
#include "game/master/abilities/AbilityMaster.h"
#include "game/master/owned/Unit2.h"
#include "game/master/owned/UnitAbility.h"
#include "game/master/skills/SkillMaster.h"
#include "game/master/units/UnitMaster.h"

namespace korvan {

using relay::Hashtable;

namespace {

constexpr int MOST_ABILITIES = 16;

// Ids and levels are paired by position, and an id without a row is skipped together with its
// level. The ids known, unknown, known with levels 3, 9, 2 give two abilities, at 3 and 2 if their
// maximums allow it.
Unit2::Abilities readAbilities(const Hashtable& ids, const Hashtable& levels)
{
    Unit2::Abilities abilities;
    for (int at = 0; at < std::min(ids.getSize(), MOST_ABILITIES); ++at) {
        const std::string& id = ids.getText(at);
        if (!findMasterRow(MasterTypes::TYPE_ABILITY, id))
            continue;
        const int level = peer::level(levels.getInt(at), AbilityMaster::get(id)->getMaxLevel());
        abilities.push_back(std::make_shared<UnitAbility>(id, level));
    }
    return abilities;
}

}

void putUnit(Hashtable& table, const UnitKeys& keys, const Unit2& unit)
{
    const auto& abilities = unit.getAbilities();
    table.merge({
        { keys.masterId, unit.getUnitMasterId() },
        { keys.level, unit.getLevel() },
        { keys.skillLevel, unit.getSkillLevel() },
        { keys.limitBreakRank, unit.getLimitBreakRank() },
        { keys.abilityIds, Hashtable::listOf(abilities, [](const auto& each) { return each->getAbilityMasterId(); }) },
        { keys.abilityLevels, Hashtable::listOf(abilities, [](const auto& each) { return each->getLevel(); }) },
    });
}

std::shared_ptr<Unit2> readUnit(const Hashtable& table, const UnitKeys& keys)
{
    const std::string& masterId = table.getText(keys.masterId);
    const auto master = UnitMaster::get(masterId);
    if (!master)
        return nullptr;

    // The rank is bounded first because the highest level depends on it.
    const int rank = std::clamp(table.getInt(keys.limitBreakRank), 0, master->getMaxLimitBreak());
    const auto skill = master->getSkillMaster();
    // A level sent as 150 where 80 is the highest becomes 80, and 0 becomes 1. A unit without a
    // skill gets skill level 1.
    return std::make_shared<Unit2>(masterId, peer::level(table.getInt(keys.level), master->getMaxLevel(rank)),
        peer::level(table.getInt(keys.skillLevel), skill ? skill->getMaxLevel() : 1), rank,
        readAbilities(table.getTable(keys.abilityIds), table.getTable(keys.abilityLevels)));
}

}
