#pragma once

#include "game/master/stages/RoadContents.h"

#include <array>

namespace korvan {

// The measures of the road, in points: blocks side by side, each with up to three steps above one another.
namespace road {

inline constexpr float BLOCK_WIDTH = 200;
inline constexpr int ROWS = 3;
inline constexpr float ROW_HEIGHT = 150;
inline constexpr float GROUND = 85; // the top of row 0
inline constexpr float BIKE_X = 225; // where the bike rests on the screen

constexpr float topOf(int row)
{
    return ROW_HEIGHT * row + GROUND;
}

constexpr bool isSolid(BikeMapStepType step)
{
    using enum BikeMapStepType;
    return step == NORMAL || step == PULSAR_ON || step == PULSAR_ALT_ON;
}

}

// The steps of one block, from the bottom up.
using BikeMapSteps = std::array<BikeMapStepType, road::ROWS>;

}
