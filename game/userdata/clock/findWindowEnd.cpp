/*
 * Finds the recurring window around the given time and takes its end or the schedule's close,
 * whichever comes first; a close of 0 means none.
 */
#include "game/userdata/clock/findWindowEnd.h"

#include "game/userdata/clock/Time.h"
#include "game/userdata/clock/windowStart.h"

#include <algorithm>

namespace korvan {

long findWindowEnd(const Schedule& schedule, long time)
{
    const long close = schedule.getCloseAt() == 0 ? Time::NEVER : schedule.getCloseAt();
    if (schedule.getInterval() <= 0)
        return close;
    const long start = windowStart(schedule.getOpenAt(), schedule.getInterval(), time);
    // With a period of 2 and a close one hour after the start, the window lasts only that hour.
    return std::min(close, start + schedule.getPeriod() * Time::HOUR);
}

}
