#pragma once

#include "game/master/bikes/BikeLevelTableRow.h"

namespace korvan {

// How many parts of its own kind a bike part absorbs to rise from one level to the next.
class BikePartsGrowthRow : public PackedRow<BikePartsGrowthRow, rows::BikePartsLevelTable> {
public:
    using PackedRow::PackedRow;

    int getNextRequiredParts() const { return row.next_required_parts(); }
};

class BikePartsGrowthMaster
    : public BikeLevelTableRow<BikePartsGrowthMaster, rows::BikePartsGrowth, BikePartsGrowthRow> {
public:
    using BikeLevelTableRow::BikeLevelTableRow;
};

}
