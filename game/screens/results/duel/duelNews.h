#pragma once

#include "game/screens/results/duel/DuelVerdict.h"

#include <string>
#include <vector>

namespace korvan {

// What a duel's result tells the player in words, line by line. The rewards are those of a new grade.
std::vector<std::string> getDuelNews(
    const DuelRecords& duel, const DuelVerdict& verdict, const std::vector<std::string>& rewardIds);

}
