#pragma once

#include <vector>

namespace korvan {

// The highest level of limit-break rank `rank` for a unit that otherwise ends at `maxLevel`: the first rank adds up
// to ten levels, to reach a multiple of five, and each further one five.
int topLevelOfRank(int maxLevel, int rank);

// One stat of a unit over its levels: a straight line up to the max level, and another through each limit-break rank.
struct StatCurve {
    int maxLevel = 0;
    int atFirstLevel = 0;
    int atMaxLevel = 0;
    std::vector<int> atTopOfRank; // rank 1 first

    // 1 for a level that the unit can't have.
    int at(int level) const;
};

}
