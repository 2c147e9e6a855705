#include "game/userdata/clock/findWindowEnd.h"

#include "game/userdata/clock/Time.h"

#include <algorithm>

namespace korvan {

long findWindowEnd(const Schedule& schedule, long time)
{
    const long close = schedule.getCloseAt() == 0 ? Time::NEVER : schedule.getCloseAt();
    if (schedule.getInterval() <= 0)
        return close;
    const long windowStart = time - (time - schedule.getOpenAt()) % (schedule.getInterval() * Time::HOUR);
    return std::min(close, windowStart + schedule.getPeriod() * Time::HOUR);
}

}
