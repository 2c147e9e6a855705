#pragma once

#include "game/master/row/PackedRow.h"
#include "game/master/schema/enemies_rows.h"

namespace korvan {

// Whether an enemy is unseen and how often it dodges, under the enemy's id.
class OpticalCamouflageMaster : public PackedRow<OpticalCamouflageMaster, rows::OpticalCamouflage> {
public:
    using PackedRow::PackedRow;

    bool isInvisible() const { return row.is_invisible(); }
    int getAvoidanceRate() const { return static_cast<int>(row.avoidance_rate()); }
};

}
