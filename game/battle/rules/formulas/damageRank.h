#pragma once

#include "game/battle/rules/MultiResultScoreParams.h"

#include <algorithm>
#include <memory>
#include <vector>

namespace korvan {

// A player's place in a shared run by the damage dealt, from 1. Equal players share the better place, and one without a
// score has dealt none.
inline int getTotalDamageRank(const std::vector<std::shared_ptr<MultiResultScoreParams>>& scores, int playerNr)
{
    const auto own = std::ranges::find(scores, playerNr, [](const auto& score) { return score->playerNr; });
    const int damage = own != scores.end() ? (*own)->totalDamage : 0;
    return 1 + static_cast<int>(std::ranges::count_if(scores, [=](const auto& score) {
        return score->playerNr != playerNr && score->totalDamage > damage;
    }));
}

}
