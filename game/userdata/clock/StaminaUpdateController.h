#pragma once

#include "game/userdata/clock/RecoveryRates.h"

namespace korvan {

// How fast stamina comes back.
class StaminaUpdateController : public RecoveryRatesOf<StaminaUpdateController> {
public:
    static constexpr long DEFAULT_RECOVERY_TIME = 600;

    static std::vector<Campaign> getCampaigns();
};

}
