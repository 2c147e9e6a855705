#pragma once

#include <ctime>

namespace korvan {

enum class ResetCycle { DAILY, WEEKLY };

// The raids' day turns at 11:00 of the local time, and their week does so on Mondays. When the day or week that `now`
// lies in began, or the one that comes so many after it. The server and the client's shop both count by this.
inline std::time_t findReset(std::time_t now, ResetCycle cycle, int after = 0)
{
    constexpr int HOUR = 11;
    std::tm local{};
    localtime_r(&now, &local);
    const int sinceMonday = (local.tm_wday + 6) % 7;
    if (cycle == ResetCycle::WEEKLY)
        local.tm_mday -= sinceMonday == 0 && local.tm_hour < HOUR ? 7 : sinceMonday;
    else if (local.tm_hour < HOUR)
        --local.tm_mday;
    local.tm_mday += after * (cycle == ResetCycle::WEEKLY ? 7 : 1);
    local.tm_hour = HOUR;
    local.tm_min = local.tm_sec = 0;
    local.tm_isdst = -1;
    return std::mktime(&local);
}

}
