#pragma once

#include "game/userdata/clock/gameDay.h"

namespace korvan {

enum class ResetCycle { DAILY, WEEKLY };

// The raids' day turns at 11:00 in UTC+8, and their week does so on Mondays. When the day or week that `now` lies in
// began, or the one that comes so many after it. The server and the client's shop both count by this.
constexpr long findReset(long now, ResetCycle cycle, int after = 0)
{
    constexpr long FIRST_MONDAY = 4 * Time::DAY + 11 * Time::HOUR - GAME_TIME_ZONE; // of 1970
    const long length = cycle == ResetCycle::WEEKLY ? 7 * Time::DAY : Time::DAY;
    return now - (now - FIRST_MONDAY) % length + after * length;
}

}
