/*
 * Narrows the campaigns to those that count now and combines them into one set of factors. Closed
 * campaigns go before the stacking rule is applied, so they cannot push out an open one.
 */
#include "game/master/campaigns/EnhanceCampaign.h"

#include "game/master/campaigns/withoutStacking.h"
#include "game/userdata/clock/Schedule.h"

namespace korvan {

namespace {

using E = EnhanceCampaign;

// Experience weights are absent, so campaigns that share them stay and multiply.
constexpr float (
    E::* const NOT_STACKING[])() const = { &E::getBigSuccessWeight, &E::getSuperBigSuccessWeight, &E::getSc1Weight };

}

EnhanceCampaign::List EnhanceCampaign::getAllCampaigns()
{
    return highestIdFirst(getAll());
}

EnhanceCampaign::List EnhanceCampaign::getValidCampaigns()
{
    List open = getAllCampaigns();
    std::erase_if(open, [](const auto& campaign) { return !Schedule::canPlay(campaign->getScheduleIds()); });
    return withoutStacking(open);
}

EnhanceCampaign::List EnhanceCampaign::withoutStacking(const List& open)
{
    // Sorted again, as a caller may pass any order; the member hides the free function, hence
    // korvan::.
    return korvan::withoutStacking(highestIdFirst(open), NOT_STACKING);
}

enhancing::Weights EnhanceCampaign::getWeights(const List& inForce)
{
    enhancing::Weights total;
    for (const auto& campaign : inForce) {
        total.sc1 *= campaign->getSc1Weight();
        // Weights of 1.5 and 2 raise the total threefold.
        total.experience *= campaign->getExpWeight();
        total.skillExperience *= campaign->getSkillExpWeight();
    }
    return total;
}

}
