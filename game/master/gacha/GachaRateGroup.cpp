/*
 * Reads a group's percentage as whole hundredths and lists the groups by the number in their id.
 */
#include "game/master/gacha/GachaRateGroup.h"

#include "game/base/StringUtil.h"
#include "game/base/leadingNumber.h"
#include "game/base/sortedByNumber.h"

namespace korvan {

int GachaRateGroup::RateGroup::getRateInt() const
{
    std::string percent = getRate();
    if (percent.ends_with('%'))
        percent.pop_back();

    std::vector<std::string> parts = StringUtil::split(percent, '.');
    std::erase(parts, "");
    // The -1 for a rate that can't be split ends up as a share of 0, because generateRateString
    // raises negative rates to 0.
    if (parts.empty() || parts.size() > 2)
        return -1;

    // The padding gives a lone decimal its place value: "1.5%" gives "500", cut to "50", so the
    // result is 1 * 100 + 50 = 150. Decimals after the second are cut off, not rounded.
    const std::string hundredths = (parts.size() == 2 ? parts[1] : "") + "00";
    return leadingNumber(parts[0]) * 100 + leadingNumber(hundredths.substr(0, 2));
}

GachaRateGroup::Groups GachaRateGroup::getGroupIDAscSortedGroups() const
{
    return sortedByNumber(children<RateGroup>(row.rate_groups()), &RateGroup::getGroupId);
}

}
