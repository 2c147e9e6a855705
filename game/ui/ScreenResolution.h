#pragma once

#include "engine/scene/View.h"
#include "game/platform/host/DeviceInfo.h"

namespace korvan {

// The game is laid out for 1136 x 640 points. A display wider than about 16:9 shows more on both sides.
class ScreenResolution {
public:
    static constexpr float WIDE_SCREEN_WIDTH = 1136;
    static constexpr float WIDE_SCREEN_HEIGHT = 640;

    static void setupResolution();
    static void setupResolution(engine::ResolutionPolicy policy);

    static bool isSuperWideScreenIgnoreResolutionPolicy();
    static bool isSuperWideScreen();

    // What the visible area has beyond the design area on each side. Added to x, it keeps content centred.
    static float getOffsetXForSuperWideScreen();

    // How far buttons and headers stay from the edges of a very wide display.
    static int getSuperWideScreenMarginLeft();
    static int getSuperWideScreenMarginRight() { return getSuperWideScreenMarginLeft(); }

    static bool homeIndicatorAreaExists() { return DeviceInfo::HAS_HOME_INDICATOR; }
};

}
