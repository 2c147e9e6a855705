#pragma once

#include "game/ui/ScreenResolution.h"

namespace korvan {

// How far what stands at the foot of the screen is raised, to clear the phone's own bar.
inline float getHomeIndicatorLift()
{
    return ScreenResolution::homeIndicatorAreaExists() ? 16 : 0;
}

}
