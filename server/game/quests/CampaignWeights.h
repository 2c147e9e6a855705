#pragma once

#include "game/master/campaigns/QuestCampaign.h"
#include "server/game/Call.h"

namespace server {

// The bonuses that the campaigns in force give a section, by the rule that the client shows them by.
class CampaignWeights {
public:
    CampaignWeights(const Call& call, const Row& section);

    // Of "stamina", "unit_drop", "gold_sc1" and so on; 1 without a campaign.
    float of(const std::string& bonus) const;

private:
    korvan::QuestCampaign::List campaigns;
    Row duelCampaign;
    float duelStamina = 1; // 0 makes the ride free
};

}
