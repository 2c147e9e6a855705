#pragma once

#include "game/master/row/PackedRow.h"
#include "game/master/schema/duels_rows.h"

namespace korvan {

// One step of a table of streak bonuses: a length of streak, and what it adds to a duel's gains, in percent.
template <class View>
class StreakBonusStep : public PackedRow<StreakBonusStep<View>, View> {
public:
    using StreakBonusStep::PackedRow::PackedRow;

    std::string getId() const { return this->row.id(); }
    int getContinuousWinCount() const { return this->row.continuous_win_count(); }
    int getSc1Ratio() const { return this->row.sc1_ratio(); }
    int getUserExperienceRatio() const { return this->row.user_experience_ratio(); }
    int getUnitExperienceRatio() const { return this->row.unit_experience_ratio(); }
};

using DeathPartyContinuousWinBonusDetail = StreakBonusStep<rows::DeathPartyContinuousWinBonusDetail>;
using DeathPartyContinuousWinnerStopBonusDetail = StreakBonusStep<rows::DeathPartyContinuousWinnerStopBonusDetail>;

}
