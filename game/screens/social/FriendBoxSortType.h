#pragma once

#include "game/userdata/settings/UnitBoxSortType.h"

namespace korvan {

// The orders of a list of friends or supporters. The settings store these numbers.
enum class FriendBoxSortType : int {
    FAVORITE,
    PLAY, // who has played last
    RARITY,
    ATTACK,
    HEAL,
    HP,
    COST,
    ELEMENT,
    SKILL_LEVEL,
    LEVEL,
    REG, // by name
    RANK, // by the player's own level
    RACE,
    SKILL,
};

// The order of units that this one stands for; nothing for those that look at the player.
std::optional<UnitBoxSortType> toUnitBoxSortType(FriendBoxSortType type);

// What the player reads; nothing for a number that is no order.
std::optional<std::string> getSortTypeName(FriendBoxSortType type);

}
