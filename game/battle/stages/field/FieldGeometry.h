#pragma once

#include "engine/scene/Node.h"
#include "game/battle/rules/road/Road.h"
#include "game/ui/ScreenResolution.h"

// The measures of the ride field, in points of the design area.
namespace korvan::field {

constexpr float GROUND_BOTTOM = -50;
constexpr float HIGHEST_CAMERA = 50;
constexpr float LOWEST_CAMERA = -80;

// Spheres, treasure boxes and traps lie 50 points a row above the lowest surface.
constexpr float heightOfCell(int row)
{
    return road::GROUND + 50 * static_cast<float>(row);
}

// Spheres and treasure boxes of a block that begins at x lie like bricks: odd rows half a column further left.
constexpr engine::Point placeOfSphere(float x, int column, int row)
{
    return { x + 40 * static_cast<float>(column) - (row % 2 == 1 ? 20 : 0), heightOfCell(row) };
}

// The screen's edges, which on a wide display lie outside the design area.
inline float leftEdge()
{
    return -ScreenResolution::getOffsetXForSuperWideScreen();
}

inline float rightEdge()
{
    return ScreenResolution::WIDE_SCREEN_WIDTH - leftEdge();
}

// One frame's move of everything that lies on the road. It is to the left, unless the bike is thrown back.
struct Slide {
    float dx;
    float left = leftEdge();
    float right = rightEdge();

    // Whether something with its middle at x is wholly beyond the edge that it moves towards.
    bool hasLeft(float x, float halfWidth) const { return dx >= 0 ? x + halfWidth < left : x - halfWidth > right; }

    // Moves a node whose position is its middle, and says whether it has left.
    bool carry(engine::Node& node, float halfWidth) const
    {
        const engine::Point position = node.getPosition() - engine::Point(dx, 0);
        node.setPosition(position);
        return hasLeft(position.x, halfWidth);
    }

    bool carry(engine::Node& node) const { return carry(node, std::ceil(node.getContentSize().width / 2)); }
};

}
