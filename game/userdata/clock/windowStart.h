#pragma once

#include "game/userdata/clock/Time.h"

#include <algorithm>

namespace korvan {

// When the window that `time` lies in began. A schedule has one every `interval` hours, and without an interval only
// one. The server counts by it too.
constexpr long windowStart(long openAt, long interval, long time)
{
    return interval > 0 ? time - (time - openAt) % (std::min(interval, Time::NEVER) * Time::HOUR) : openAt;
}

}
