#pragma once

#include "game/master/growth/levelling.h"
#include "server/game/Row.h"

namespace server {

using korvan::Growth;

// What it takes from one level to the next, by the "level_table" of a row.
inline auto readCurve(const Row& curve)
{
    return [curve](int level) { return curve.integer("level_table." + std::to_string(level) + ".next_experience"); };
}

// How far `gained` experience carries a player or a unit along the curve of a row.
inline Growth grow(const Row& curve, Growth from, int gained, int cap)
{
    return korvan::climb(readCurve(curve), from, gained, cap);
}

}
