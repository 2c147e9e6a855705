#pragma once

#include "game/master/duels/streaks/StreakBonusStep.h"
#include "game/master/row/PackedRow.h"
#include "game/master/schema/duels_rows.h"

namespace korvan {

// The bonuses for winning duels in a row, shortest streak first.
class DeathPartyContinuousWinBonusMaster
    : public PackedRow<DeathPartyContinuousWinBonusMaster, rows::DeathPartyContinuousWinBonus> {
public:
    using PackedRow::PackedRow;

    std::string getId() const { return row.id(); }
    auto getBonusList() const { return children<DeathPartyContinuousWinBonusDetail>(row.bonus_list()); }

    // The step of a table that a streak has reached; null below the first, and for an unknown table.
    static std::shared_ptr<DeathPartyContinuousWinBonusDetail> getByContinuousWinCount(const std::string& id, int wins);
};

}
