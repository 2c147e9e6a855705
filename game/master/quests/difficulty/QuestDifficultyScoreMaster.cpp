/*
 * Packs the four time bonus columns of a score row into a curve that can compute the bonus.
 */
#include "game/master/quests/difficulty/QuestDifficultyScoreMaster.h"

namespace korvan {

TimeBonusCurve QuestDifficultyScoreMaster::getTimeBonusCurve() const
{
    // Designated initializers must keep the order in which TimeBonusCurve declares its fields.
    return {
        .startTime = row.time_bonus_reduction_start_time(),
        .startRatio = row.time_bonus_reduction_start_ratio(),
        .endTime = row.time_bonus_reduction_end_time(),
        .endRatio = row.time_bonus_reduction_end_ratio(),
    };
}

}
