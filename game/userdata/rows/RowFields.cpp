#include "game/userdata/rows/RowFields.h"

#include <algorithm>
#include <climits>
#include <cstdlib>

namespace korvan {

namespace {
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

int RowFields::time(const char* key, int fallback) const
{
    return json_is_string(find(key)) ? leadingNumber(text(key)) : fallback;
}

int RowFields::leadingNumber(const std::string& text)
{
    return nearestInt(static_cast<double>(std::strtoll(text.c_str(), nullptr, 10)));
}

}
