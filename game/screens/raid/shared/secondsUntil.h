#pragma once

#include "game/userdata/clock/Time.h"

#include <cstdlib>
#include <string>

namespace korvan {

// The raids' server gives its times as texts. Below 1 once the time has come.
inline long secondsUntil(const std::string& time)
{
    return std::atol(time.c_str()) - Time::getInstance()->getCurrentTime();
}

}
