#pragma once

#include "game/assets/AssetToken.h"

#include <vector>

namespace korvan {
class BikeQuest;
}

namespace support {

// A run of one battle on the first stage, with a party and an enemy of the sample's that the test picks. No server
// knows of it.
//
//     state.initializeQuest(FixedRun{ .enemy = "10" }.makeRecord(screen.token()), false);
struct FixedRun {
    std::vector<std::string> units = { "1", "2", "3", "4", "21" };
    std::vector<std::string> artifacts = { "1" };
    std::string enemy = "1";
    std::string questId = "99016"; // its row is made for the test
    bool hasHpPhases = false;
    int timeLimit = 0;
    bool isMultiplay = false;
    bool isRaid = false;
    std::string raidBoss = "1";
    bool isRanking = false;
    bool isDuel = false;
    std::string supporter; // one more unit
    std::string ability; // awake in every unit that has it
    std::vector<std::string> treasures; // the types of the boxes on the road

    std::shared_ptr<korvan::BikeQuest> makeRecord(const korvan::AssetToken& token) const;
};

}
