/*
 * Selects the campaigns that hold for a section at this moment and applies their stamina factor to
 * a base cost. Filtering by section and schedule comes before the stacking rule, because a
 * campaign that is closed or meant for another section must not push out one that applies.
 */
#include "game/master/campaigns/QuestCampaign.h"

#include "game/base/saturatingInt.h"
#include "game/master/campaigns/withoutStacking.h"
#include "game/userdata/clock/Schedule.h"

#include <algorithm>
#include <cmath>

namespace korvan {

namespace {

using Q = QuestCampaign;

// In the order in which they are claimed.
constexpr float (Q::* const WEIGHTS[])() const = { &Q::getStaminaWeight, &Q::getUnitDropWeight, &Q::getEnemySc1Weight,
    &Q::getUserExpWeight, &Q::getUnitExpWeight, &Q::getRainbowWeight, &Q::getRainbowHcWeight, &Q::getRainbowSc1Weight,
    &Q::getRainbowSc2Weight, &Q::getGoldWeight, &Q::getGoldHcWeight, &Q::getGoldSc1Weight, &Q::getGoldSc2Weight,
    &Q::getSilverWeight, &Q::getSilverHcWeight, &Q::getSilverSc1Weight, &Q::getSilverSc2Weight, &Q::getBronzeWeight,
    &Q::getBronzeHcWeight, &Q::getBronzeSc1Weight, &Q::getBronzeSc2Weight };

}

QuestCampaign::List QuestCampaign::getAllCampaigns()
{
    return highestIdFirst(getAll());
}

QuestCampaign::List QuestCampaign::highestIdFirst(List campaigns)
{
    // Qualified, because the member hides the free function and would call itself.
    return korvan::highestIdFirst(std::move(campaigns));
}

QuestCampaign::List QuestCampaign::withoutStacking(const List& campaigns)
{
    return korvan::withoutStacking(campaigns, WEIGHTS);
}

// Filtering keeps the order of the list passed in, and earlier campaigns win, so it should come
// with the highest id first.
QuestCampaign::List QuestCampaign::getValidCampaigns(const std::string& sectionId, const List& campaigns)
{
    List applying;
    for (const auto& campaign : campaigns) {
        if (std::ranges::count(campaign->getSectionMasterIds(), sectionId) > 0
            && Schedule::canPlay(campaign->getScheduleIds()))
            applying.push_back(campaign);
    }
    return withoutStacking(applying);
}

int QuestCampaign::calcStamina(const std::string& sectionId, int baseStamina)
{
    // Stamina does not stack, so the first factor other than 1 is the only one. It rounds up: 15
    // at 0.5 costs 8.
    for (const auto& campaign : getValidCampaigns(sectionId))
        if (campaign->getStaminaWeight() != 1)
            return saturatingInt(std::ceil(static_cast<float>(baseStamina) * campaign->getStaminaWeight()));
    return baseStamina;
}

}
