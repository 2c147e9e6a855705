#pragma once

#include "game/master/rewards/RewardLine.h"

#include <memory>

namespace korvan {

class EventPointRewardMaster;

// One row of the list of a campaign's rewards.
struct EventPointRewardData : RewardLine {
    // A row for each kind of thing that the reward gives. Several units share the row of the first.
    static std::vector<EventPointRewardData> rowsOf(const EventPointRewardMaster& reward);

    int point = 0; // the total that earns it
};

}
