/*
 * Lists the raid cost's recovery campaigns, pairing each table row's recovery time with its
 * schedules. Whether a schedule is running isn't checked here.
 */
#include "game/userdata/raids/RaidCostUpdateController.h"

#include "game/master/raids/RaidCostRecoveryMaster.h"

namespace korvan {

std::vector<RecoveryRates::Campaign> RaidCostUpdateController::getCampaigns()
{
    std::vector<Campaign> campaigns;
    for (const auto& row : RaidCostRecoveryMaster::getAll())
        campaigns.push_back({ row->getRecoveryTime(), row->getScheduleMasterIdList() });
    return campaigns;
}

}
