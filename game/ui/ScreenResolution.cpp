/*
 * Picks the resolution policy from the frame's shape and derives side offset and margin from the
 * visible area that results. The offset and margins therefore mean something only after
 * setupResolution.
 */
#include "game/ui/ScreenResolution.h"

namespace korvan {

using engine::ResolutionPolicy;
using engine::View;

namespace {
constexpr float WIDEST_NORMAL_RATIO = 1.785f;
constexpr int SIDE_MARGIN = 50;
}

void ScreenResolution::setupResolution()
{
    setupResolution(
        isSuperWideScreenIgnoreResolutionPolicy() ? ResolutionPolicy::FixedHeight : ResolutionPolicy::ShowAll);
}

void ScreenResolution::setupResolution(ResolutionPolicy policy)
{
    View::getInstance().setDesignResolution({ WIDE_SCREEN_WIDTH, WIDE_SCREEN_HEIGHT }, policy);
}

bool ScreenResolution::isSuperWideScreenIgnoreResolutionPolicy()
{
    engine::Size frame = View::getInstance().getFrameSize();
    // A frame of 2:1 passes; 16:9, about 1.778, does not.
    return frame.width / frame.height > WIDEST_NORMAL_RATIO;
}

bool ScreenResolution::isSuperWideScreen()
{
    // Stays false on a wide frame while another policy is set.
    return isSuperWideScreenIgnoreResolutionPolicy()
        && View::getInstance().getResolutionPolicy() == ResolutionPolicy::FixedHeight;
}

float ScreenResolution::getOffsetXForSuperWideScreen()
{
    return (engine::visibleSize().width - WIDE_SCREEN_WIDTH) / 2;
}

int ScreenResolution::getSuperWideScreenMarginLeft()
{
    // A visible width of 1280 gives an offset of 72 and a margin of 50; a width of 1216 gives 40
    // and no margin.
    return getOffsetXForSuperWideScreen() > SIDE_MARGIN && isSuperWideScreen() ? SIDE_MARGIN : 0;
}

}
