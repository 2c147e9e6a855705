#include "game/userdata/rows/RowFields.h"

#include "game/base/leadingNumber.h"
#include "game/base/saturatingInt.h"

#include <algorithm>
#include <climits>

namespace korvan {

namespace {
constexpr long LAST_TIME = LONG_MAX / 2; // so that a sum of times fits
}

int RowFields::integer(const char* key, int fallback) const
{
    return json_is_integer(find(key)) ? number(key) : fallback;
}

int RowFields::number(const char* key, int fallback) const
{
    json_t* value = find(key);
    return json_is_number(value) ? saturatingInt(json_number_value(value)) : fallback;
}

long RowFields::time(const char* key, long fallback) const
{
    if (!json_is_string(find(key)))
        return fallback;
    return std::clamp(leadingNumber<long>(text(key)), -LAST_TIME, LAST_TIME);
}

}
