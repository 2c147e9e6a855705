#include "engine/scene/View.h"

namespace engine {

View& View::getInstance()
{
    static constinit View view;
    return view;
}

// Screens are laid out once, so a window that is resized later scales the visible area and doesn't change it.
void View::setFrameSize(Size pixels)
{
    if (!pixels.isEmpty())
        frameSize = pixels;
}

void View::setDesignResolution(Size points, ResolutionPolicy newPolicy)
{
    policy = newPolicy;
    visibleSize = points;
    if (policy == ResolutionPolicy::FixedHeight)
        visibleSize.width = std::ceil(frameSize.width * points.height / frameSize.height);
}

Rect View::getViewport() const
{
    float scale = std::min(frameSize.width / visibleSize.width, frameSize.height / visibleSize.height);
    Size pixels{ std::round(visibleSize.width * scale), std::round(visibleSize.height * scale) };
    Point border = frameSize.center() - pixels.center();
    return { Point{ std::floor(border.x), std::floor(border.y) }, pixels };
}

Point View::pixelToWorld(Point pixel) const
{
    Rect viewport = getViewport();
    Point inViewport = Point{ pixel.x, frameSize.height - pixel.y } - viewport.origin;
    return inViewport * (visibleSize.height / viewport.size.height);
}

}
