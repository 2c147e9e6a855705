#pragma once

#include <algorithm>
#include <cstdint>

namespace korvan {

struct Growth {
    int level;
    int experience; // within the level
    int leftOver = 0;
};

// How far `gained` experience carries a player, a unit or a skill. `nextExperience` tells what a level takes, and ends
// the climb with 0. At the cap the experience is 0.
template <class NextExperience>
Growth climb(const NextExperience& nextExperience, Growth from, int gained, int cap)
{
    int64_t experience = int64_t(from.experience) + gained;
    for (int level = from.level;; ++level) {
        const int needed = level < cap ? nextExperience(level) : 0;
        if (needed <= 0)
            return { level, 0, int(std::min<int64_t>(experience, gained)) };
        if (experience < needed)
            return { level, int(experience) };
        experience -= needed;
    }
}

}
