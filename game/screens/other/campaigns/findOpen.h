#pragma once

#include "game/userdata/clock/Schedule.h"

#include <memory>
#include <vector>

namespace korvan {

// The rows of a table of campaigns that are open now.
template <class Campaign>
std::vector<std::shared_ptr<Campaign>> findOpen()
{
    auto campaigns = Campaign::getAll();
    std::erase_if(campaigns, [](const auto& campaign) { return !Schedule::canPlay(campaign->getScheduleIds()); });
    return campaigns;
}

}
