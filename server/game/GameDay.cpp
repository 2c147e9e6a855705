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

std::string GameDay::getMonthText() const
{
    return fmt::format("{}{:02}", year, month);
}

std::string GameDay::getText() const
{
    return fmt::format("{}{:02}", getMonthText(), day);
}

}
