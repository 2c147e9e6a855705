#pragma once

#include "game/userdata/clock/RecoveryRates.h"

namespace korvan {

// How fast stamina comes back.
class StaminaUpdateController : public RecoveryRatesOf<StaminaUpdateController> {
public:
    static constexpr long DEFAULT_RECOVERY_TIME = 600;

    // Up to here it comes back, at the player's level.
    static int getMaximum();

    static std::vector<Campaign> getCampaigns();

    // When so many points have come back, by the campaigns that are planned. Each takes as long as was due at its
    // start.
    static long findTimeOf(int points, long countedFrom);
};

}
