/*
 * Carries the outcome of a raid as plain values, filled from the server's answer by one factory
 * function and then handed to the scene that shows it.
 */
#pragma once

#include "game/userdata/raids/RaidScoreInfo.h"

#include <memory>
#include <string>
#include <vector>

// Declared here to spare includers the JSON header.
struct json_t;

namespace korvan {

class RaidEnemyMaster;

// What a raid has earned.
struct RaidResult {
    // From the answer of "raid/reward/earn".
    static RaidResult of(const json_t* answer, bool isWin, const std::shared_ptr<RaidEnemyMaster>& boss);

    bool isWin = false;
    std::string bossUnitId;
    std::vector<std::string> rewardIds;
    int totalScore = 0;
    int totalDefeat = 0;
    int raidPoint = 0;
    bool reachesScoreBorder = false;
    RaidScoreMap scores;
};

}
