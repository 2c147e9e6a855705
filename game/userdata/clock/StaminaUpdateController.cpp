/*
 * Ties stamina to the player's level and to the recovery campaigns of the master data.
 */
#include "game/userdata/clock/StaminaUpdateController.h"

#include "game/master/player/StaminaRecoveryMaster.h"
#include "game/master/player/UserInfoLevelMaster.h"
#include "game/userdata/UserData.h"

namespace korvan {

int StaminaUpdateController::getMaximum()
{
    const auto level = UserData::getInstance()->getUserInfoLevelMaster();
    return level ? level->getMaxStamina() : 0;
}

std::vector<RecoveryRates::Campaign> StaminaUpdateController::getCampaigns()
{
    std::vector<Campaign> campaigns;
    // The order of the rows is kept, since it decides which campaign wins where they overlap.
    for (const auto& row : StaminaRecoveryMaster::getAll())
        campaigns.push_back({ row->getRecoveryTime(), row->getSchedules() });
    return campaigns;
}

long StaminaUpdateController::findTimeOf(int points, long countedFrom)
{
    const auto campaigns = getCampaigns();
    long time = countedFrom;
    // The one-second range asks for the rate at `time` alone. Outside campaigns, 3 points counted
    // from 1000 end at 1000 + 3 * 600 = 2800.
    for (; points > 0; --points)
        time += cut(campaigns, DEFAULT_RECOVERY_TIME, time, time + 1).front().recoveryTime;
    return time;
}

}
