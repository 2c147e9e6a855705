#include "engine/scene/View.h"

namespace engine {

namespace {
// Of one direction against the other. It can't be seen, and a black line along the display's edge can.
constexpr float LARGEST_STRETCH = 1.01f;
}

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
    const float widthScale = frameSize.width / visibleSize.width;
    const float heightScale = frameSize.height / visibleSize.height;
    const float scale = std::min(widthScale, heightScale);
    if (std::max(widthScale, heightScale) < scale * LARGEST_STRETCH)
        return { {}, frameSize };

    Size pixels{ std::round(visibleSize.width * scale), std::round(visibleSize.height * scale) };
    Point border = frameSize.center() - pixels.center();
    return { Point{ std::floor(border.x), std::floor(border.y) }, pixels };
}

Point View::pixelToWorld(Point pixel) const
{
    Rect viewport = getViewport();
    Point inViewport = Point{ pixel.x, frameSize.height - pixel.y } - viewport.origin;
    return { inViewport.x * visibleSize.width / viewport.size.width,
        inViewport.y * visibleSize.height / viewport.size.height };
}

}
