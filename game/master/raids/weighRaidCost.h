#pragma once

#include <algorithm>

namespace korvan {

inline constexpr int LOWEST_RAID_COST = 1;

// A battle's price under a campaign, which makes it cheaper but never free. The server charges by the same rule.
inline int weighRaidCost(int cost, float weight)
{
    return std::max(static_cast<int>(static_cast<float>(cost) * weight), LOWEST_RAID_COST);
}

}
