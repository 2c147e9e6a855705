#include "server/game/quests/CampaignWeights.h"

#include "server/game/Schedules.h"

namespace server {

using korvan::QuestCampaign;

CampaignWeights::CampaignWeights(const Call& call, const Row& section)
{
    for (const Row& row : call.tables.all("quest_campaign")) {
        if (row.lists("section_master_ids", section.text("id")) && isOnSchedule(call.tables, row, call.now))
            campaigns.push_back(std::make_shared<QuestCampaign>(row.getSource()));
    }
    campaigns = QuestCampaign::withoutStacking(QuestCampaign::highestIdFirst(campaigns));
}

float CampaignWeights::of(const std::string& bonus) const
{
    const std::string key = (bonus == "silver_hc" ? "sliver_hc" : bonus) + "_weight";
    for (const auto& campaign : campaigns) {
        if (campaign->weight(key) != 1)
            return campaign->weight(key);
    }
    return 1;
}

}
