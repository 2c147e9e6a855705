#pragma once

#include <algorithm>

namespace korvan {

// The least of a bar that shows while there is HP, in points. The bars of a room are drawn small.
constexpr float SLIVER = 1;
constexpr float SLIVER_IN_A_ROOM = 4;

// How much of an HP bar is filled.
inline float hpBarPercent(int hp, int maxHp, float sliver, float barWidth)
{
    const float fill = static_cast<float>(std::min(maxHp, hp)) * 100 / std::max(maxHp, 1);
    return hp > 0 && barWidth > 0 ? std::max(fill, sliver / barWidth * 100) : fill;
}

}
