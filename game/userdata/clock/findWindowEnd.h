#pragma once

#include "game/userdata/clock/Schedule.h"

namespace korvan {

// When the window of a schedule that is open at `time` ends; Time::NEVER when it has no end.
long findWindowEnd(const Schedule& schedule, long time);

}
