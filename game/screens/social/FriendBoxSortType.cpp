/*
 * Finds the player's name for an order of friends, and the order of units that matches it. Both
 * lookups share one bounds-checked access to a table indexed by the enumeration's number, so a new
 * order needs its row at the same position.
 */
#include "game/screens/social/FriendBoxSortType.h"

#include "game/base/StringResource.h"

namespace korvan {

namespace {

struct Order {
    const char* nameKey;
    std::optional<UnitBoxSortType> ofUnits = std::nullopt;
};

// In the order of the enumeration.
constexpr Order ORDERS[] = {
    { "dialog_sort_button_favorite" },
    { "dialog_sort_button_play" },
    { "dialog_sort_button_rarity", UnitBoxSortType::RARITY },
    { "dialog_sort_button_attack", UnitBoxSortType::ATTACK },
    { "dialog_sort_button_heal", UnitBoxSortType::HEAL },
    { "dialog_sort_button_hp", UnitBoxSortType::HP },
    { "dialog_sort_button_cost", UnitBoxSortType::COST },
    { "dialog_sort_button_element", UnitBoxSortType::ELEMENT },
    { "dialog_sort_button_skill_level", UnitBoxSortType::SKILL_LEVEL },
    { "dialog_sort_button_level", UnitBoxSortType::LEVEL },
    { "dialog_sort_button_reg" },
    { "dialog_sort_button_rank" },
    { "dialog_sort_button_race", UnitBoxSortType::RACE },
    { "dialog_sort_button_skill", UnitBoxSortType::SKILL },
};

const Order* find(FriendBoxSortType type)
{
    // A negative number becomes a huge one as size_t, so one comparison guards both ends: -1 and
    // 14 give nullptr, 13 the last row.
    const auto index = static_cast<size_t>(type);
    return index < std::size(ORDERS) ? &ORDERS[index] : nullptr;
}

}

std::optional<UnitBoxSortType> toUnitBoxSortType(FriendBoxSortType type)
{
    const Order* order = find(type);
    // An unknown number and a known order without a unit counterpart, such as RANK, look the same
    // to the caller.
    return order ? order->ofUnits : std::nullopt;
}

std::optional<std::string> getSortTypeName(FriendBoxSortType type)
{
    if (const Order* order = find(type))
        return tableText(order->nameKey);
    return std::nullopt;
}

}
