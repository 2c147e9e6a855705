/*
 * Finds the raid campaigns that are running for an event and applies the one that changes the cost
 * of a raid. The lookups share one filter on type, event and schedule, except the one for boost
 * time, which looks at no event.
 */
#include "game/master/raids/RaidCampaignMaster.h"

#include "game/base/sortedByNumber.h"
#include "game/userdata/clock/Schedule.h"

namespace korvan {

RaidCampaignMaster::Type RaidCampaignMaster::getType() const
{
    return valueOf(TYPES, row.type(), NONE);
}

std::vector<std::shared_ptr<RaidCampaignMaster>> RaidCampaignMaster::getEnableCampaigns(
    const std::string& raidEventId, Type type)
{
    auto campaigns = getAll();
    std::erase_if(campaigns, [&](const auto& campaign) {
        return campaign->getType() != type || std::ranges::count(campaign->getRaidEventIdList(), raidEventId) == 0
            || !Schedule::canPlay(campaign->getScheduleIdList());
    });
    // Sorted from the highest id number down, so getEnableCampaign, which takes the front, picks
    // the campaign with the highest one.
    return sortedByNumber(std::move(campaigns), &RaidCampaignMaster::getId, std::greater());
}

std::shared_ptr<RaidCampaignMaster> RaidCampaignMaster::getEnableCampaign(const std::string& raidEventId, Type type)
{
    const auto running = getEnableCampaigns(raidEventId, type);
    return running.empty() ? nullptr : running.front();
}

int RaidCampaignMaster::getPrice(const std::string& raidEventId, int cost)
{
    const auto campaign = getEnableCampaign(raidEventId, COST);
    // Without a running COST campaign the price is the plain cost.
    return campaign ? weighRaidCost(cost, campaign->getRaidCostWeight()) : cost;
}

std::shared_ptr<RaidCampaignMaster> RaidCampaignMaster::getValidBoostTimeCampaign()
{
    for (const auto& campaign : getAll()) {
        const std::vector<std::string> schedules = campaign->getScheduleIdList();
        // A campaign without schedules is left out here before canPlay is asked, so boost time
        // needs an explicit schedule.
        if (campaign->getType() == BOOST_TIME && !schedules.empty() && Schedule::canPlay(schedules))
            return campaign;
    }
    return nullptr;
}

}
