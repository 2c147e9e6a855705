#pragma once

#include <memory>
#include <string>
#include <vector>

namespace korvan {

// Where the player stands in the event-point campaign that runs now: what the events tell the home's banner.
struct EventPointStanding {
    // Null while no campaign runs.
    static std::shared_ptr<EventPointStanding> find();

    std::string name;
    std::string homeImagePath;
    long closeAt = 0;
    int totalPoint = 0;
    std::vector<int> rewardPoints; // in any order
    bool isAccomplished = false;
};

}
