#include "game/userdata/clock/StaminaUpdateController.h"

#include "game/master/player/StaminaRecoveryMaster.h"

namespace korvan {

std::vector<RecoveryRates::Campaign> StaminaUpdateController::getCampaigns()
{
    std::vector<Campaign> campaigns;
    for (const auto& row : StaminaRecoveryMaster::getAll())
        campaigns.push_back({ row->getRecoveryTime(), row->getSchedules() });
    return campaigns;
}

}
