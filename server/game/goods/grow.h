#pragma once

#include "server/game/Row.h"

#include <algorithm>

namespace server {

struct Growth {
    int level;
    int experience; // within the level
    int leftOver = 0;
};

// How far `gained` experience carries a player or a unit along the "level_table" of a row. At the cap the experience
// is 0.
inline Growth grow(const Row& curve, Growth from, int gained, int cap)
{
    int64_t experience = int64_t(from.experience) + gained;
    for (int level = from.level;; ++level) {
        const int needed = curve.integer("level_table." + std::to_string(level) + ".next_experience");
        if (level >= cap || needed <= 0)
            return { level, 0, int(std::min<int64_t>(experience, gained)) };
        if (experience < needed)
            return { level, int(experience) };
        experience -= needed;
    }
}

}
