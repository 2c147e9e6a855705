// Material units, which are held as one stack for each unit master.
#include "game/master/units/UnitMaster.h"
#include "game/userdata/UserData.h"
#include "game/userdata/rows/RowFields.h"

#include <algorithm>
#include <array>

namespace korvan {

namespace {
using DisplayOrder = std::array<int, 3>;

std::string unitMasterIdOf(const JsonPtr& stack)
{
    return RowFields(stack).text("unit_master_id");
}

int quantityOf(const JsonPtr& stack)
{
    return RowFields(stack).integer("quantity");
}

// Arrays compare from left to right, so stacks are ordered by element, then race, then unit id.
// Ids compare as numbers, which puts 9 before 10. A unit without a master gets 0 for the first two
// and so is placed by its id among those with the same zeros.
DisplayOrder displayOrderOf(const JsonPtr& stack)
{
    std::string id = unitMasterIdOf(stack);
    auto master = UnitMaster::get(id);
    return { master ? static_cast<int>(master->getElement()) : 0,
        master ? RowFields::leadingNumber(master->getRaceMasterId()) : 0, RowFields::leadingNumber(id) };
}
}

std::vector<JsonPtr> UserData::getMaterialRows(bool sorted) const
{
    std::vector<JsonPtr> stacks = findRows(TYPE_MATERIAL_UNIT);
    std::erase_if(stacks, [](const JsonPtr& stack) { return quantityOf(stack) < 1; });
    if (!sorted)
        return stacks;

    std::multimap<DisplayOrder, JsonPtr> ordered; // equal keys keep their order
    for (const JsonPtr& stack : stacks)
        ordered.emplace(displayOrderOf(stack), stack);
    // The map holds one entry for each stack, so writing back over the vector fills it exactly.
    std::ranges::transform(ordered, stacks.begin(), [](const auto& entry) { return entry.second; });
    return stacks;
}

// Units are counted row by row, whereas a material's stack gives its number directly. An id that
// the player holds none of has no entry.
std::unordered_map<std::string, int> UserData::getUnitCounts() const
{
    std::unordered_map<std::string, int> counts;
    for (const JsonPtr& unit : findRows(TYPE_UNIT))
        ++counts[RowFields(unit).text(KEY_UNITBOX_UNIT_MASTER_ID)];
    for (const JsonPtr& stack : getMaterialRows(false))
        counts[unitMasterIdOf(stack)] = quantityOf(stack);
    return counts;
}

}
