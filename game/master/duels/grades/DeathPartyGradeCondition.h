/*
 * Exposes the two medal counts nested in a grade; with no id getter here, it is reached through
 * its DeathPartyGradeDetail.
 */
#pragma once

#include "game/master/row/PackedRow.h"
#include "game/master/schema/duels_rows.h"

namespace korvan {

// The medals that complete a grade.
class DeathPartyGradeCondition : public PackedRow<DeathPartyGradeCondition, rows::DeathPartyGradeCondition> {
public:
    using PackedRow::PackedRow;

    int getSilverMedal() const { return row.silver_medal(); }
    int getGoldMedal() const { return row.gold_medal(); }
};

}
