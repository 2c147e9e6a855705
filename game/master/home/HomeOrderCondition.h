#pragma once

#include "game/master/Vocabulary.h"

namespace korvan {

// What a home order can count. The game server does it; the game only shows how far the player is.
enum class HomeOrderCondition {
    VISIT,
    PLAYER_LEVEL,
    SC1_HELD,
    UNITS_OWNED,
    UNIT_LEVEL,
    QUESTS_CLEARED,
    DAYS_SIGNED,
    SIGNED_TODAY,
    REWARDS_TODAY,
    UNKNOWN,
};

inline constexpr Word<HomeOrderCondition> HOME_ORDER_CONDITIONS[] = {
    { "visit", HomeOrderCondition::VISIT },
    { "player_level", HomeOrderCondition::PLAYER_LEVEL },
    { "sc1_held", HomeOrderCondition::SC1_HELD },
    { "units_owned", HomeOrderCondition::UNITS_OWNED },
    { "unit_level", HomeOrderCondition::UNIT_LEVEL },
    { "quests_cleared", HomeOrderCondition::QUESTS_CLEARED },
    { "days_signed", HomeOrderCondition::DAYS_SIGNED },
    { "signed_today", HomeOrderCondition::SIGNED_TODAY },
    { "rewards_today", HomeOrderCondition::REWARDS_TODAY },
};

}
