#pragma once

#include "game/master/events/rankings/RankingRewardRow.h"

namespace korvan {

// A line of news for each thing that the score has earned. What the tables no longer know is left out.
std::vector<std::string> getRewardStrings(const std::vector<std::shared_ptr<RankingRewardRow>>& rewards);

}
