#include "game/master/gacha/GachaProvisionItem.h"

#include <fmt/format.h>

#include <algorithm>

namespace korvan {

std::string GachaProvisionItem::generateRateString(int groupRate, int total) const
{
    // One row's share in ten-thousandths of a percent, and all of them in thousandths.
    const long long shareOfRow = 100LL * std::max(groupRate, 0) / total;
    const long long share = count * shareOfRow / 10;
    return fmt::format("{}.{:03}%", share / 1000, share % 1000);
}

}
