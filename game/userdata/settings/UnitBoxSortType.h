#pragma once

#include <optional>
#include <string>

namespace korvan {

// The orders of a list of units or artifacts. The settings store these numbers.
enum class UnitBoxSortType : int {
    LEVEL,
    ATTACK,
    HEAL,
    ACQUIRE,
    ELEMENT,
    SKILL_LEVEL,
    HP,
    RARITY,
    FAVORITE,
    COST,
    RACE,
    SKILL,
};

// The orders of the profile book.
enum class UnitProfileBoxSortType : int {
    ID,
    GAINED,
    LEVEL,
    ATTACK,
    HEAL,
    ELEMENT,
    SKILL_LEVEL,
    HP,
    RARITY,
    COST,
    RACE,
    SKILL,
};

// The order of units that an order of the profile book stands for; nothing for those that only the book has.
std::optional<UnitBoxSortType> toUnitBoxSortType(UnitProfileBoxSortType type);

// What the player reads; nothing for a number that is no order.
std::optional<std::string> getSortTypeName(UnitBoxSortType type);
std::optional<std::string> getSortTypeName(UnitProfileBoxSortType type);

}
