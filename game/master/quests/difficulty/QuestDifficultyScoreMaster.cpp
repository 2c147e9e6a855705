#include "game/master/quests/difficulty/QuestDifficultyScoreMaster.h"

#include <cmath>

namespace korvan {

int64_t QuestDifficultyScoreMaster::getTimeBonus(float clearSeconds, int64_t base) const
{
    return static_cast<int64_t>(
        std::floor(static_cast<double>(base) * (getTimeBonusRatio(std::floor(clearSeconds)) / 100)));
}

double QuestDifficultyScoreMaster::getTimeBonusRatio(float seconds) const
{
    const float start = getTimeBonusReductionStartTime();
    const float end = getTimeBonusReductionEndTime();
    if (seconds <= start)
        return getTimeBonusReductionStartRatio();
    if (seconds >= end)
        return getTimeBonusReductionEndRatio();

    // The server checks scores with this very mix of precisions.
    const float fraction = (seconds - start) / (end - start);
    const float fall = getTimeBonusReductionStartRatio() - getTimeBonusReductionEndRatio();
    return getTimeBonusReductionStartRatio() - static_cast<double>(fraction) * fall;
}

}
