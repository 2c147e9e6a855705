/*
 * Turns the orders of the unit list and of the profile book into the names that the player reads.
 * Both go through tables that are indexed by the enumeration's number, so a new order needs its
 * entry at the same place.
 */
#include "game/app/unitbox/UnitBoxSortType.h"

#include "game/base/StringResource.h"

namespace korvan {

namespace {

// Both in the order of their enumeration.

constexpr const char* NAME_KEYS[] = {
    "dialog_sort_button_level",
    "dialog_sort_button_attack",
    "dialog_sort_button_heal",
    "dialog_sort_button_acquire",
    "dialog_sort_button_element",
    "dialog_sort_button_skill_level",
    "dialog_sort_button_hp",
    "dialog_sort_button_rarity",
    "dialog_sort_button_favorite",
    "dialog_sort_button_cost",
    "dialog_sort_button_race",
    "dialog_sort_button_skill",
};

// The first two entries have no counterpart among the unit orders. Entry 2, for example, leads to
// LEVEL, whose name is then looked up in NAME_KEYS.
constexpr std::optional<UnitBoxSortType> PROFILE_TYPES[] = {
    std::nullopt,
    std::nullopt,
    UnitBoxSortType::LEVEL,
    UnitBoxSortType::ATTACK,
    UnitBoxSortType::HEAL,
    UnitBoxSortType::ELEMENT,
    UnitBoxSortType::SKILL_LEVEL,
    UnitBoxSortType::HP,
    UnitBoxSortType::RARITY,
    UnitBoxSortType::COST,
    UnitBoxSortType::RACE,
    UnitBoxSortType::SKILL,
};

}

std::optional<UnitBoxSortType> toUnitBoxSortType(UnitProfileBoxSortType type)
{
    auto index = static_cast<size_t>(type);
    return index < std::size(PROFILE_TYPES) ? PROFILE_TYPES[index] : std::nullopt;
}

std::optional<std::string> getSortTypeName(UnitBoxSortType type)
{
    // A negative number becomes a huge size_t, so the one comparison below refuses numbers on both
    // sides of the table.
    auto index = static_cast<size_t>(type);
    if (index >= std::size(NAME_KEYS))
        return std::nullopt;
    return tableText(NAME_KEYS[index]);
}

// The profile book's own two orders are named here, before the conversion, which would give
// nothing for them. The others share the unit list's names.
std::optional<std::string> getSortTypeName(UnitProfileBoxSortType type)
{
    if (type == UnitProfileBoxSortType::ID)
        return tableText("dialog_sort_button_id");
    if (type == UnitProfileBoxSortType::GAINED)
        return tableText("dialog_sort_button_gained");
    auto shared = toUnitBoxSortType(type);
    return shared ? getSortTypeName(*shared) : std::nullopt;
}

}
