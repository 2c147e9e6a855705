#pragma once

#include "game/master/events/rankings/RankingDifficultyDetailRow.h"
#include "game/master/row/PackedRow.h"
#include "game/master/schema/events_rows.h"

namespace korvan {

// The difficulties that a ranking offers. One that it doesn't offer has no detail and earns nothing.
class RankingDifficultyMaster : public PackedRow<RankingDifficultyMaster, rows::RankingDifficulty> {
public:
    using PackedRow::PackedRow;

    std::vector<int> getDifficultyList() const;
    bool hasDifficulty(int difficulty) const { return getDifficultyDetailMasterByDifficulty(difficulty) != nullptr; }
    std::shared_ptr<RankingDifficultyDetailRow> getDifficultyDetailMasterByDifficulty(int difficulty) const;
    long long getBonusPointBy(int difficulty) const;
    long long getTimeBonusByDifficulty(int difficulty, float playTime, long long score) const;
};

}
