#pragma once

#include "engine/scene/Node.h"
#include "game/ui/ScreenResolution.h"

// The battle is laid out in an area as high as the screen and 1136 points wide, in the middle of a wider display.
namespace korvan {

inline engine::Size getDesignArea()
{
    return { ScreenResolution::WIDE_SCREEN_WIDTH, engine::visibleSize().height };
}

// On the screen.
inline engine::Point getDesignAreaCenter()
{
    return getDesignArea().center() + engine::Point(ScreenResolution::getOffsetXForSuperWideScreen(), 0);
}

// Lays a layer over the area, held by its middle, about which the camera zooms.
inline void coverDesignArea(engine::Node& layer)
{
    layer.setIgnoreAnchorForPosition(false);
    layer.setContentSize(getDesignArea());
    layer.setAnchorPoint(engine::ANCHOR_CENTER);
    layer.setPosition(getDesignAreaCenter());
}

}
