#pragma once

#include "engine/base/Geometry.h"

namespace engine {

enum class ResolutionPolicy {
    ShowAll, // the whole design area, with borders where the ratios differ
    FixedHeight, // the design height fills the screen, and the visible width grows with it
};

// How the screen's pixels become the scene's points. Under both policies the visible area begins at (0, 0) and is
// the whole window, so one size serves for "visible size" and "window size".
class View {
public:
    static View& getInstance();

    // Set by the host.
    void setFrameSize(Size pixels);
    Size getFrameSize() const { return frameSize; }
    void setDotsPerInch(float dots) { dotsPerInch = dots; }
    float getDotsPerInch() const { return dotsPerInch; }

    void setDesignResolution(Size points, ResolutionPolicy newPolicy);
    ResolutionPolicy getResolutionPolicy() const { return policy; }

    Size getVisibleSize() const { return visibleSize; }

    // The pixels that the visible area covers, from the bottom left.
    Rect getViewport() const;

    // From a pixel counted from the top left, as hosts report touches.
    Point pixelToWorld(Point pixel) const;

private:
    Size frameSize{ 1136, 640 };
    Size visibleSize{ 1136, 640 };
    ResolutionPolicy policy = ResolutionPolicy::ShowAll;
    float dotsPerInch = 160;
};

inline Size visibleSize()
{
    return View::getInstance().getVisibleSize();
}

}
