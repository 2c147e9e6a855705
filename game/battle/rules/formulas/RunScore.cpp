/*
 * Works out the raw score anew on each call, from damage and the longest chain; the percentage
 * bonuses build on it.
 */
#include "game/battle/rules/formulas/RunScore.h"

#include "game/base/saturatingInt.h"

#include <algorithm>

namespace korvan {

int64_t RunScore::percentOf(int64_t amount, int percent)
{
    return saturatingInt<int64_t>(static_cast<double>(amount) * (percent / 100.0));
}

// A link counts once more for each before it, up to the hundredth.
int64_t RunScore::getRawScore() const
{
    constexpr int CHAIN_CAP = 100;
    const int64_t links = std::clamp(maxChain, 0, CHAIN_CAP);
    // A chain of 3 counts 1 + 2 + 3 = 6 times the chain value, and one of 100 or more counts 5050
    // times.
    return saturatingInt<int64_t>(damage + static_cast<double>(rates.chainValue * (links * (links + 1) / 2)));
}

int64_t RunScore::getFinalScore() const
{
    return getRawScore() + getDifficultyBonus() + getClearTimeBonus() + getNoMissBonus() + getNoDamageBonus();
}

}
