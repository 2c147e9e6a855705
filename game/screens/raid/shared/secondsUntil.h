#pragma once

#include "game/base/leadingNumber.h"
#include "game/userdata/clock/Time.h"

#include <string>

namespace korvan {

// The raids' server gives its times as texts. Below 1 once the time has come.
inline long secondsUntil(const std::string& time)
{
    return leadingNumber<long>(time) - Time::now();
}

}
