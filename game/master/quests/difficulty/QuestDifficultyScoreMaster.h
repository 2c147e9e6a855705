/*
 * Gives the ratios and points by which a run is scored, and computes its time bonus. The
 * calculation itself lives in TimeBonusCurve, which is built anew from the row at each request.
 */
#pragma once

#include "game/master/quests/difficulty/TimeBonusCurve.h"
#include "game/master/row/PackedRow.h"
#include "game/master/schema/quests_rows.h"

namespace korvan {

// How a run at a level of difficulty is scored. Ratios are percentages.
class QuestDifficultyScoreMaster : public PackedRow<QuestDifficultyScoreMaster, rows::QuestDifficultyScore> {
public:
    using PackedRow::PackedRow;

    std::string getId() const { return row.id(); }
    int getDamageBonusRatio() const { return row.damage_bonus_ratio(); }
    int getNoDamageBonusRatio() const { return row.no_damage_bonus_ratio(); }
    int getNoMissBonusRatio() const { return row.no_miss_bonus_ratio(); }
    int64_t getBonusPoint() const { return row.bonus_point(); }
    float getTimeBonusReductionStartTime() const { return row.time_bonus_reduction_start_time(); }
    float getTimeBonusReductionStartRatio() const { return row.time_bonus_reduction_start_ratio(); }
    float getTimeBonusReductionEndTime() const { return row.time_bonus_reduction_end_time(); }
    float getTimeBonusReductionEndRatio() const { return row.time_bonus_reduction_end_ratio(); }

    TimeBonusCurve getTimeBonusCurve() const;
    // With a start of 60 s at 100 and an end of 120 s at 50, a clear in 90.7 s counts as 90 s:
    // half the way, so 75 percent, and a base of 1000 gives 750.
    int64_t getTimeBonus(float clearSeconds, int64_t base) const
    {
        return getTimeBonusCurve().getBonus(clearSeconds, base);
    }
};

}
