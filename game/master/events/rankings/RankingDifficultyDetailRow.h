#pragma once

#include "game/master/quests/difficulty/DifficultyMessageMaster.h"
#include "game/master/quests/difficulty/TimeBonusCurve.h"
#include "game/master/row/PackedRow.h"
#include "game/master/schema/events_rows.h"

namespace korvan {

// One difficulty of a ranking.
class RankingDifficultyDetailRow : public PackedRow<RankingDifficultyDetailRow, rows::RankingDifficultyDetail> {
public:
    using PackedRow::PackedRow;

    int getDifficulty() const { return static_cast<int>(row.difficulty()); }
    auto getMessage() const { return DifficultyMessageMaster::get(row.description()); }
    float getRate() const { return row.rate(); }
    long long getBonusPoint() const { return row.bonus_point(); }
    TimeBonusCurve getTimeBonusCurve() const;

    // The row whose values replace those of an enemy at this difficulty; "" when it keeps its own.
    std::string getRankingEnemyMasterId(const std::string& enemyId) const;
};

}
