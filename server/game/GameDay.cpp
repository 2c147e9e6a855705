/*
 * Shifts the time by the game's zone and then reads it as UTC, so the host's own zone plays no
 * part.
 */
#include "server/game/GameDay.h"

#include "game/userdata/clock/gameDay.h"

#include <fmt/format.h>

namespace server {

using korvan::GAME_TIME_ZONE;

GameDay GameDay::at(std::time_t time)
{
    const std::time_t local = time + GAME_TIME_ZONE;
    std::tm fields{};
    gmtime_r(&local, &fields);
    return { fields.tm_year + 1900, fields.tm_mon + 1, fields.tm_mday };
}

std::time_t GameDay::endOf(std::time_t time)
{
    using korvan::Time;
    // With a shift of 28800 seconds, time 0 lies 28800 seconds into its day, which ends at 86400 -
    // 1 - 28800 = 57599.
    return time + Time::DAY - 1 - (time + GAME_TIME_ZONE) % Time::DAY;
}

std::string GameDay::getMonthText() const
{
    return fmt::format("{}{:02}", year, month);
}

std::string GameDay::getText() const
{
    return fmt::format("{}{:02}", getMonthText(), day);
}

}
