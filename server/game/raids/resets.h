#pragma once

#include <ctime>

namespace server {

enum class ResetCycle { DAILY, WEEKLY };

// The raids' day turns at 11:00 of the local time, by which the client's shop counts too, and their week does so on
// Mondays. When the one began that `now` lies in.
inline std::time_t findLastReset(std::time_t now, ResetCycle cycle)
{
    constexpr int HOUR = 11;
    std::tm local{};
    localtime_r(&now, &local);
    const int sinceMonday = (local.tm_wday + 6) % 7;
    if (cycle == ResetCycle::WEEKLY)
        local.tm_mday -= sinceMonday == 0 && local.tm_hour < HOUR ? 7 : sinceMonday;
    else if (local.tm_hour < HOUR)
        --local.tm_mday;
    local.tm_hour = HOUR;
    local.tm_min = local.tm_sec = 0;
    local.tm_isdst = -1;
    return std::mktime(&local);
}

}
