#pragma once

#include "game/master/events/rankings/RankingRewardRow.h"

#include <vector>

namespace korvan {

class LeagueData;
class RankingMaster;

// What the ranks of a ranking earn at its end.
struct RankReward {
    std::shared_ptr<RankingRewardRow> row;
    int firstRank;
    int lastRank;
    bool hasMedal; // it and all before it are for a single rank
};

// From rank 1 on. With leagues it is the player's league that pays; who has none sees the lowest one's.
std::vector<RankReward> listRankRewards(const RankingMaster& ranking, const std::shared_ptr<LeagueData>& league);

}
