#include "game/master/campaigns/EnhanceCampaign.h"

#include "game/master/campaigns/withoutStacking.h"
#include "game/userdata/clock/Schedule.h"

namespace korvan {

namespace {

using E = EnhanceCampaign;

constexpr float (
    E::*const NOT_STACKING[])() const = { &E::getBigSuccessWeight, &E::getSuperBigSuccessWeight, &E::getSc1Weight };

float multiply(float (E::*weight)() const)
{
    float total = 1;
    for (const auto& campaign : E::getValidCampaigns())
        total *= (*campaign.*weight)();
    return total;
}

}

EnhanceCampaign::List EnhanceCampaign::getAllCampaigns()
{
    return highestIdFirst(getAll());
}

EnhanceCampaign::List EnhanceCampaign::getValidCampaigns()
{
    List open = getAllCampaigns();
    std::erase_if(open, [](const auto& campaign) { return !Schedule::canPlay(campaign->getScheduleIds()); });
    return withoutStacking(open, NOT_STACKING);
}

float EnhanceCampaign::getTotalSc1Weight()
{
    return multiply(&E::getSc1Weight);
}

float EnhanceCampaign::getTotalExpWeight()
{
    return multiply(&E::getExpWeight);
}

float EnhanceCampaign::getTotalSkillExpWeight()
{
    return multiply(&E::getSkillExpWeight);
}

}
