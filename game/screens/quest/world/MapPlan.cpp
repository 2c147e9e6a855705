/*
 * Works out where a map's sections stand, how wide it is and how far to scroll it.
 */
#include "game/screens/quest/world/MapPlan.h"

#include <algorithm>

namespace korvan {

namespace {
constexpr float MARGIN = 10;
}

MapPlan MapPlan::make(float start, int sectionCount, bool hasPrevious, bool hasNext, int leastSections)
{
    MapPlan plan;
    float x = start + (hasPrevious ? ARROW_WIDTH : 0);
    for (int section = 0; section < sectionCount; ++section, x += SECTION_WIDTH)
        plan.sections.push_back(x);
    x += hasNext ? ARROW_WIDTH : 0;

    const float least = static_cast<float>(leastSections) * SECTION_WIDTH;
    // Three sections and a next arrow end at 925 from a start of 0. With at least four asked for,
    // 1120 is more, so the width is 1130.
    plan.width = x < least ? least + MARGIN : x;
    return plan;
}

// With 5 reached, 6 * 280 = 1680 points are to show: a window of 1000 gives 680 if the map is that
// wide, and one of 1800 gives 0.
float MapPlan::getScrollTo(int reached, float windowWidth) const
{
    return std::max(0.f, std::min(static_cast<float>(reached + 1) * SECTION_WIDTH, width) - windowWidth);
}

}
