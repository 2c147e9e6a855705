#pragma once

#include "game/master/row/PackedRow.h"
#include "game/master/schema/events_rows.h"

namespace korvan {

// The reward for a score, a rank or a league. What it gives is read through `getRow`.
class RankingRewardRow : public PackedRow<RankingRewardRow, rows::RankingReward> {
public:
    using PackedRow::PackedRow;

    std::string getId() const { return row.id(); }
    long long getHc() const { return row.hc(); }
    int getBorder() const { return static_cast<int>(row.border()); } // the score or the rank
};

}
