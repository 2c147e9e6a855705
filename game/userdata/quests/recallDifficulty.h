#pragma once

#include <string>
#include <vector>

namespace korvan {

// The difficulty last chosen for a quest, if it is still offered; else the first, which then counts as chosen.
// 0 when none is offered.
int recallDifficulty(const std::string& questId, const std::vector<int>& offered);

}
