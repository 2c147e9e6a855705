// The player's raid points, which pay in the shop and the incubator.
#pragma once

#include "game/base/StringResource.h"
#include "game/ui/layout/LayoutLoaderNode.h"
#include "game/userdata/raids/RaidCounters.h"

namespace korvan {

inline bool hasRaidPoints(int price)
{
    return UserData::getInstance()->getRaidTotalPoint() >= price;
}

// Beside the price, and marked when they are too few.
inline std::string describeRaidPoints(int price)
{
    const std::string text = tableText("common_number4", UserData::getInstance()->getRaidTotalPoint(), price);
    return hasRaidPoints(price) ? text : tableText("raid_shortage", text);
}

// The labels of a layout that tell how many the player has, and may have.
struct RaidPointTags {
    int weekly;
    int mostWeekly;
    int total;
    int mostTotal;
};

inline void showRaidPoints(LayoutLoaderNode& layout, const RaidPointTags& tags)
{
    const auto points = RaidPoint::get();
    const std::pair<int, int> numbers[] = {
        { tags.weekly, points ? points->getWeekly() : 0 },
        { tags.mostWeekly, RaidPoint::MAX_WEEKLY_RAID_POINT },
        { tags.total, points ? points->getTotal() : 0 },
        { tags.mostTotal, RaidPoint::MAX_DAILY_RAID_POINT },
    };
    for (const auto& [tag, number] : numbers)
        layout.write(tag, std::to_string(number));
}

}
