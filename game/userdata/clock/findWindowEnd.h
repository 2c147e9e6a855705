#pragma once

#include "game/userdata/clock/Schedule.h"

namespace korvan {

// The last second of the window of a schedule that is open at `time`; Time::NEVER when it has no end.
long findWindowEnd(const Schedule& schedule, long time);

}
