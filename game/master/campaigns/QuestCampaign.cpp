#include "game/master/campaigns/QuestCampaign.h"

#include "game/base/saturatingInt.h"
#include "game/userdata/clock/Schedule.h"

#include <algorithm>
#include <bitset>
#include <cmath>

namespace korvan {

namespace {

using Q = QuestCampaign;

// In the order in which they are claimed.
constexpr float (Q::* WEIGHTS[])() const = { &Q::getStaminaWeight, &Q::getUnitDropWeight, &Q::getEnemySc1Weight,
    &Q::getUserExpWeight, &Q::getUnitExpWeight, &Q::getRainbowWeight, &Q::getRainbowHcWeight, &Q::getRainbowSc1Weight,
    &Q::getRainbowSc2Weight, &Q::getGoldWeight, &Q::getGoldHcWeight, &Q::getGoldSc1Weight, &Q::getGoldSc2Weight,
    &Q::getSilverWeight, &Q::getSilverHcWeight, &Q::getSilverSc1Weight, &Q::getSilverSc2Weight, &Q::getBronzeWeight,
    &Q::getBronzeHcWeight, &Q::getBronzeSc1Weight, &Q::getBronzeSc2Weight };

using Claims = std::bitset<std::size(WEIGHTS)>;

// False at the first bonus that is taken. What was claimed up to there stays claimed.
bool claimBonuses(const QuestCampaign& campaign, Claims& claimed)
{
    for (size_t kind = 0; kind < claimed.size(); ++kind) {
        if ((campaign.*WEIGHTS[kind])() == 1)
            continue;
        if (claimed[kind])
            return false;
        claimed.set(kind);
    }
    return true;
}

}

QuestCampaign::List QuestCampaign::getAllCampaigns()
{
    return highestIdFirst(getAll());
}

QuestCampaign::List QuestCampaign::highestIdFirst(List campaigns)
{
    std::ranges::stable_sort(
        campaigns, std::greater(), [](const auto& each) { return std::strtol(each->getID().c_str(), nullptr, 10); });
    return campaigns;
}

QuestCampaign::List QuestCampaign::withoutStacking(const List& campaigns)
{
    List valid;
    Claims claimed;
    for (const auto& campaign : campaigns) {
        if (claimBonuses(*campaign, claimed))
            valid.push_back(campaign);
    }
    return valid;
}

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
    for (const auto& campaign : getValidCampaigns(sectionId))
        if (campaign->getStaminaWeight() != 1)
            return saturatingInt(std::ceil(static_cast<float>(baseStamina) * campaign->getStaminaWeight()));
    return baseStamina;
}

}
