#include "server/game/GameDay.h"

#include <fmt/format.h>

namespace server {

namespace {
constexpr std::time_t AHEAD_OF_UTC = 8 * 60 * 60;
}

GameDay GameDay::at(std::time_t time)
{
    const std::time_t local = time + AHEAD_OF_UTC;
    std::tm fields{};
    gmtime_r(&local, &fields);
    return { fields.tm_year + 1900, fields.tm_mon + 1, fields.tm_mday };
}

std::time_t GameDay::endOf(std::time_t time)
{
    constexpr std::time_t DAY = 24 * 60 * 60;
    return time + DAY - 1 - (time + AHEAD_OF_UTC) % DAY;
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
