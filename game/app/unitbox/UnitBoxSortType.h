#pragma once

#include <optional>
#include <string>

namespace korvan {

// The orders of a unit list. The settings store these numbers.
enum class UnitBoxSortType : int {
    Level,
    Attack,
    Heal,
    Acquire,
    Element,
    SkillLevel,
    Hp,
    Rarity,
    Favorite,
    Cost,
    Race,
    Skill,
};

// What the player reads; nothing for a number that is no order.
std::optional<std::string> getSortTypeName(UnitBoxSortType type);

}
