#include "game/master/gacha/GachaRateGroup.h"

#include "game/base/StringUtil.h"
#include "game/base/sortedByNumber.h"

namespace korvan {

int GachaRateGroup::RateGroup::getRateInt() const
{
    std::string percent = getRate();
    if (percent.ends_with('%'))
        percent.pop_back();

    std::vector<std::string> parts = StringUtil::split(percent, '.');
    std::erase(parts, "");
    if (parts.empty() || parts.size() > 2)
        return -1;

    const std::string hundredths = (parts.size() == 2 ? parts[1] : "") + "00";
    return std::atoi(parts[0].c_str()) * 100 + std::atoi(hundredths.substr(0, 2).c_str());
}

GachaRateGroup::Groups GachaRateGroup::getGroupIDAscSortedGroups() const
{
    return sortedByNumber(children<RateGroup>(row.rate_groups()), &RateGroup::getGroupId);
}

}
