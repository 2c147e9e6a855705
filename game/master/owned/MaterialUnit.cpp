/*
 * Converts a material stack between its stored JSON and an object, sorts stacks for display, and
 * makes units that stand for one of a stack. Setters change only the object; the player's data
 * changes when save is called.
 */
#include "game/master/owned/MaterialUnit.h"

#include "game/base/LazyJSON.h"
#include "game/base/leadingNumber.h"
#include "game/master/owned/Unit2.h"
#include "game/userdata/UserData.h"

#include <algorithm>
#include <array>

namespace korvan {

namespace {
using DisplayOrder = std::array<int, 3>;

// The arrays compare from left to right, so { 1, 20, 5 } comes before { 2, 3, 1 }. A kind that the
// tables don't know has 0 for element and race.
DisplayOrder displayOrderOf(const std::string& unitMasterId)
{
    auto master = UnitMaster::get(unitMasterId);
    return { master ? static_cast<int>(master->getElement()) : 0, master ? leadingNumber(master->getRaceMasterId()) : 0,
        leadingNumber(unitMasterId) };
}
}

MaterialUnit::MaterialUnit(json_t* row)
    : unitMasterId(LazyJSON::getStringByPath(row, "unit_master_id"))
    , count(LazyJSON::getIntegerByPath(row, "quantity"))
    , favorite(LazyJSON::getBoolByPath(row, "favorite"))
    , createdAt(leadingNumber<int64_t>(LazyJSON::getStringByPath(row, "created_at")))
{
}

void MaterialUnit::sortForDisplay(std::vector<std::shared_ptr<MaterialUnit>>& stacks)
{
    // The key needs a table lookup, and this way it is worked out once for each stack, not at
    // every comparison.
    std::multimap<DisplayOrder, std::shared_ptr<MaterialUnit>> ordered; // equal keys keep their order
    for (const auto& stack : stacks)
        ordered.emplace(displayOrderOf(stack->getUnitMasterId()), stack);
    // The map has exactly as many entries as the vector, so this overwrites each place once and
    // needs no resizing.
    std::ranges::transform(ordered, stacks.begin(), [](const auto& entry) { return entry.second; });
}

std::shared_ptr<MaterialUnit> MaterialUnit::get(const std::string& id)
{
    return UserData::getInstance()->getMaterialUnitById(id);
}

JsonPtr MaterialUnit::toJson() const
{
    // The time is written as a string because the constructor reads it as one.
    return json::object({
        { "unit_master_id", unitMasterId },
        { "quantity", count },
        { "created_at", std::to_string(createdAt) },
        { "favorite", favorite },
    });
}

bool MaterialUnit::save(const std::string& id) const
{
    // The stack doesn't store an id, so the caller has to name the row.
    return UserData::getInstance()->insertOrUpdateAndResize(UserData::TYPE_MATERIAL_UNIT, id, toJson());
}

std::shared_ptr<Unit2> MaterialUnit::getUnit() const
{
    // Level 1, skill level 1 and limit break rank 0. The unit gets no id, which is why
    // MaterialStock tests for an empty one.
    auto unit = std::make_shared<Unit2>(unitMasterId, 1, 1, 0);
    unit->setFavorite(favorite);
    return unit->getUnitMaster() ? unit : nullptr;
}

}
