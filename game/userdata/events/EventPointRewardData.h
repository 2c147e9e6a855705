#pragma once

#include <memory>
#include <string>
#include <vector>

namespace korvan {

class EventPointRewardMaster;

// One row of the list of a campaign's rewards.
struct EventPointRewardData {
    enum RewardType { NONE, SC1, SC2, HC, BIKE_SKIN, GACHA_TICKET, UNIT, QUEST_KEY };

    // A row for each kind of thing that the reward gives. Several units share the row of the first.
    static std::vector<EventPointRewardData> rowsOf(const EventPointRewardMaster& reward);

    RewardType type = NONE;
    int point = 0; // the total that earns it
    int count = 0;
    std::string name;
    std::string path;
    std::string descriptionMasterId;
};

}
