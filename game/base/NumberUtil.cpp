/*
 * Formats numbers for display without keeping any state. Fixed patterns come from fmt, digit
 * grouping is done by hand, and the words around a time span go through translated.
 */
#include "game/base/NumberUtil.h"

#include "game/base/translated.h"

#include <fmt/core.h>

#include <algorithm>

namespace korvan {

namespace {
constexpr long long MINUTE = 60;
constexpr long long HOUR = 60 * MINUTE;
constexpr long long DAY = 24 * HOUR;
constexpr long long LONGEST_AGO = 999 * DAY;
constexpr size_t DIGITS_PER_GROUP = 3;
}

template <>
std::string NumberUtil::to_string<int>(int number)
{
    return std::to_string(number);
}

template <>
std::string NumberUtil::to_string<float>(float number)
{
    // Six significant digits, without trailing zeros: 2.50 gives "2.5", and 1234567 gives
    // "1.23457e+06".
    return fmt::format("{:g}", static_cast<double>(number));
}

std::string NumberUtil::getNumberStringWithCommas(long long number)
{
    std::string text = std::to_string(number);
    // Keeps the sign out of the count, or -123 would become "-,123".
    const size_t firstDigit = number < 0 ? 1 : 0;
    // Goes from right to left, so an insertion doesn't shift the places still to come: "1234567"
    // becomes "1234,567" and then "1,234,567".
    for (size_t end = text.size(); end > firstDigit + DIGITS_PER_GROUP; end -= DIGITS_PER_GROUP)
        text.insert(end - DIGITS_PER_GROUP, ",");
    return text;
}

std::string NumberUtil::twoDigits(long number)
{
    return fmt::format("{:02}", number);
}

std::string NumberUtil::getTimeAgoString(long long elapsedSeconds)
{
    // Exactly 999 days still shows the number; one second more gives the fixed text.
    if (elapsedSeconds > LONGEST_AGO)
        return translated("超过999日");
    if (elapsedSeconds >= DAY)
        return translated("{}日前", elapsedSeconds / DAY);
    // The division drops the rest, so 5400 seconds read as 1 hour.
    if (elapsedSeconds >= HOUR)
        return translated("{}小时前", elapsedSeconds / HOUR);
    if (elapsedSeconds >= MINUTE)
        return translated("{}分钟前", elapsedSeconds / MINUTE);
    return translated("{}秒前", std::max(elapsedSeconds, 0LL));
}

}
