#pragma once

#include "game/userdata/clock/gameDay.h"

#include <utility>

namespace korvan {

// Notices midnight, for screens that are open then.
class DayWatch {
public:
    // Whether another day of the game's calendar has begun since the last call.
    bool noticeChange()
    {
        const long day = gameDayOf(Time::now());
        return std::exchange(seen, day) != day;
    }

private:
    long seen = gameDayOf(Time::now());
};

}
