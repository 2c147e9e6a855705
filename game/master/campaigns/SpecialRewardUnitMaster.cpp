/*
 * Resolves the unit behind a special reward and picks which of two stored drop rates applies,
 * depending on the schedules.
 */
#include "game/master/campaigns/SpecialRewardUnitMaster.h"

#include "game/master/units/UnitMaster.h"
#include "game/userdata/clock/Schedule.h"

namespace korvan {

std::shared_ptr<UnitMaster> SpecialRewardUnitMaster::getUnitMaster() const
{
    return UnitMaster::get(getMasterId());
}

int SpecialRewardUnitMaster::getAvailableDropRate() const
{
    const std::vector<std::string> campaign = texts("campaign_schedule_ids");
    // Without campaign schedules the ordinary rate holds, whatever canPlay would answer for an
    // empty list.
    return integer(!campaign.empty() && Schedule::canPlay(campaign) ? "campaign_drop_rate" : "drop_rate");
}

}
