/*
 * Gathers the campaigns whose schedules are open and that concern a given scenario.
 */
#include "game/master/campaigns/ScenarioCampaignMaster.h"

#include "game/master/story/ScenarioMaster.h"
#include "game/userdata/clock/Schedule.h"

namespace korvan {

std::vector<std::shared_ptr<ScenarioCampaignMaster>> ScenarioCampaignMaster::getEnableCampaigns(
    const std::shared_ptr<ScenarioMaster>& scenario)
{
    std::vector<std::shared_ptr<ScenarioCampaignMaster>> running;
    for (const auto& campaign : getAll()) {
        if (!Schedule::canPlay(campaign->getScheduleIds()))
            continue;

        const std::vector<std::string> named = campaign->getScenarioIds();
        // Without a scenario, only campaigns that name none are taken.
        const auto mentions = scenario ? std::ranges::count(named, scenario->getID()) : 0;
        // A campaign naming the scenario twice goes in twice, one naming only others not at all.
        running.insert(running.end(), named.empty() ? 1 : mentions, campaign);
    }
    return running;
}

}
