/*
 * Picks the largest unit that fits and hands its count, rounded down, to a table text: 7199
 * seconds give 1 hour.
 */
#include "game/userdata/clock/describeTimeLeft.h"

#include "game/base/StringResource.h"
#include "game/userdata/clock/Time.h"

namespace korvan {

std::string describeTimeLeft(long seconds)
{
    if (seconds < Time::HOUR)
        return tableText("shop_campaign_remain_min", std::max(seconds / Time::MINUTE, 1L));
    if (seconds < Time::DAY)
        return tableText("shop_campaign_remain_hour", seconds / Time::HOUR);
    return tableText("shop_campaign_remain_day", seconds / Time::DAY);
}

}
