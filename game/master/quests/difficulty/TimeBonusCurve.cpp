#include "game/master/quests/difficulty/TimeBonusCurve.h"

#include <cmath>

namespace korvan {

long long TimeBonusCurve::getBonus(float playTime, long long score) const
{
    return std::llround(std::floor(static_cast<double>(score) * (getRatio(std::floor(playTime)) / 100.0)));
}

double TimeBonusCurve::getRatio(double seconds) const
{
    const auto start = static_cast<double>(startTime);
    const auto end = static_cast<double>(endTime);
    if (seconds <= start)
        return static_cast<double>(startRatio);
    if (seconds >= end)
        return static_cast<double>(endRatio);

    // Scores are compared between players to the point, so the precision of each step is part of the rule.
    const double progress = static_cast<float>(seconds - start) / static_cast<float>(end - start);
    const double fall = progress * static_cast<float>(startRatio - endRatio);
    return static_cast<float>(startRatio) - fall;
}

}
