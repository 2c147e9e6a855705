#include "game/userdata/rows/RowFields.h"

#include <algorithm>
#include <climits>
#include <cstdlib>

namespace korvan {

namespace {
constexpr long LAST_TIME = LONG_MAX / 2; // so that a sum of times fits

int nearestInt(double number)
{
    return static_cast<int>(std::clamp<double>(number, INT_MIN, INT_MAX));
}
}

int RowFields::integer(const char* key, int fallback) const
{
    return json_is_integer(find(key)) ? number(key) : fallback;
}

int RowFields::number(const char* key, int fallback) const
{
    json_t* value = find(key);
    return json_is_number(value) ? nearestInt(json_number_value(value)) : fallback;
}

long RowFields::time(const char* key, long fallback) const
{
    if (!json_is_string(find(key)))
        return fallback;
    return std::clamp(std::strtol(text(key).c_str(), nullptr, 10), -LAST_TIME, LAST_TIME);
}

int RowFields::leadingNumber(const std::string& text)
{
    return nearestInt(static_cast<double>(std::strtoll(text.c_str(), nullptr, 10)));
}

}
