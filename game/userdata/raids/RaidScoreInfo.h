#pragma once

#include <map>
#include <string>

namespace korvan {

// What one player has scored against a raid's boss.
struct RaidScoreInfo {
    std::string userId;
    std::string userName;
    int score = 0;

    bool operator==(const RaidScoreInfo&) const = default;
};

using RaidScoreMap = std::map<std::string, RaidScoreInfo>; // by user id

}
