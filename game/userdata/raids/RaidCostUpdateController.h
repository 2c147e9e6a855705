#pragma once

#include "game/userdata/clock/RecoveryRates.h"

namespace korvan {

// How fast the raid cost comes back.
class RaidCostUpdateController : public RecoveryRatesOf<RaidCostUpdateController> {
public:
    static constexpr long DEFAULT_RECOVERY_TIME = 300;

    static std::vector<Campaign> getCampaigns();
};

}
