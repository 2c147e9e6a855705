#pragma once

#include "game/userdata/clock/Time.h"

namespace korvan {

// The server counts by it too.
constexpr long GAME_TIME_ZONE = 8 * Time::HOUR;

// The day of the game's calendar that a time lies in, counted from 1970. It turns at the same moment for everybody: at
// midnight in UTC+8.
constexpr long gameDayOf(long time)
{
    return (time + GAME_TIME_ZONE) / Time::DAY;
}

}
