/*
 * Computes a stat by finding the straight stretch that contains the level and interpolating
 * between its ends. Each stretch starts where the one before it ended.
 */
#include "game/master/units/StatCurve.h"

#include <iterator>

namespace korvan {

namespace {

constexpr int LEVELS_PER_RANK = 5;
constexpr int STAT_OFF_THE_CURVE = 1;

struct Point {
    int level;
    int stat;
};

// The server works out the same numbers: single precision, the slope first, then truncation.
int interpolate(Point low, Point high, int level)
{
    // A unit whose max level is 1 has a first stretch without length; this avoids dividing by
    // zero.
    if (high.level == low.level)
        return low.stat;

    const float slope = static_cast<float>(high.stat - low.stat) / static_cast<float>(high.level - low.level);
    return static_cast<int>(static_cast<float>(low.stat) + static_cast<float>(level - low.level) * slope);
}

}

int topLevelOfRank(int maxLevel, int rank)
{
    // For max level 42, rank 1 ends at 50 and rank 2 at 55.
    return rank == 0 ? maxLevel : maxLevel - maxLevel % LEVELS_PER_RANK + LEVELS_PER_RANK * (rank + 1);
}

int StatCurve::at(int level) const
{
    if (level < 1)
        return STAT_OFF_THE_CURVE;

    Point low{ maxLevel, atMaxLevel };
    if (level <= maxLevel)
        return interpolate({ 1, atFirstLevel }, low, level);

    for (int rank = 1; rank <= std::ssize(atTopOfRank); ++rank) {
        const Point top{ topLevelOfRank(maxLevel, rank), atTopOfRank[rank - 1] };
        // The top itself returns the stored number, untouched by float rounding.
        if (level <= top.level)
            return level == top.level ? top.stat : interpolate(low, top, level);
        low = top;
    }
    return STAT_OFF_THE_CURVE;
}

}
