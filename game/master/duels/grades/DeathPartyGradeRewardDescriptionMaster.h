#pragma once

#include "game/master/row/PackedRow.h"
#include "game/master/schema/duels_rows.h"

namespace korvan {

// The text beside one part of a grade reward.
class DeathPartyGradeRewardDescriptionMaster
    : public PackedRow<DeathPartyGradeRewardDescriptionMaster, rows::DeathPartyGradeRewardDescription> {
public:
    using PackedRow::PackedRow;

    std::string getId() const { return row.id(); }
    std::string getDescription() const { return row.description(); }

    // "" for an id without a row.
    static std::string describe(const std::string& id)
    {
        return rows::DeathPartyGradeRewardDescription::find(id).description();
    }
};

}
