#include "game/master/quests/difficulty/QuestDifficultyScoreMaster.h"

#include "game/master/quests/difficulty/TimeBonusCurve.h"

namespace korvan {

int64_t QuestDifficultyScoreMaster::getTimeBonus(float clearSeconds, int64_t base) const
{
    const TimeBonusCurve curve{
        .startTime = row.time_bonus_reduction_start_time(),
        .startRatio = row.time_bonus_reduction_start_ratio(),
        .endTime = row.time_bonus_reduction_end_time(),
        .endRatio = row.time_bonus_reduction_end_ratio(),
    };
    return curve.getBonus(clearSeconds, base);
}

}
