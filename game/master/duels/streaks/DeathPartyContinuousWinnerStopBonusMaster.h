/*
 * Holds the bonus steps for breaking a streak, in the same step layout as the win bonuses.
 */
#pragma once

#include "game/master/duels/streaks/StreakBonusStep.h"
#include "game/master/row/PackedRow.h"
#include "game/master/schema/duels_rows.h"

namespace korvan {

// The bonuses for ending an opponent's winning streak.
class DeathPartyContinuousWinnerStopBonusMaster
    : public PackedRow<DeathPartyContinuousWinnerStopBonusMaster, rows::DeathPartyContinuousWinnerStopBonus> {
public:
    using PackedRow::PackedRow;

    std::string getId() const { return row.id(); }
    // There is no search by streak length here, so the caller picks the step itself.
    auto getBonusList() const { return children<DeathPartyContinuousWinnerStopBonusDetail>(row.bonus_list()); }
};

}
