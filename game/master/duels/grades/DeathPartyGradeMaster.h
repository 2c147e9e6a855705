#pragma once

#include "game/master/duels/grades/DeathPartyGradeDetail.h"
#include "game/master/row/PackedRow.h"
#include "game/master/schema/duels_rows.h"

namespace korvan {

// The grades that duellists climb, in order from grade 0.
class DeathPartyGradeMaster : public PackedRow<DeathPartyGradeMaster, rows::DeathPartyGrade> {
public:
    using PackedRow::PackedRow;

    std::string getId() const { return row.id(); }
    auto getGrades() const { return children<DeathPartyGradeDetail>(row.grades()); }

    // Whether the next grade is missing or not open now.
    bool isMaxGrade(int grade) const;

    // The medals that complete a grade of a table; 0 when there is no such table or grade.
    static int getSilverMedalCondition(const std::string& id, int grade);
    static int getGoldMedalCondition(const std::string& id, int grade);
};

}
