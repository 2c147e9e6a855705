/*
 * Gives the description and skill ids of a bike part for each level; the base class builds the
 * level table when the master row is made.
 */
#pragma once

#include "game/master/bikes/BikeLevelTableRow.h"

namespace korvan {

// The skills that a bike part has at one level.
class BikePartsSkillGrowthRow : public PackedRow<BikePartsSkillGrowthRow, rows::BikePartsSkillLevelTable> {
public:
    using PackedRow::PackedRow;

    std::string getDescription() const { return row.description(); }
    // Ids only: the skills themselves have to be looked up through `BikePartsSkillMaster`.
    std::vector<std::string> getBikePartsSkillMasterIdList() const { return row.bike_parts_skill_master_id_list(); }
};

class BikePartsSkillGrowthMaster
    : public BikeLevelTableRow<BikePartsSkillGrowthMaster, rows::BikePartsSkillGrowth, BikePartsSkillGrowthRow> {
public:
    using BikeLevelTableRow::BikeLevelTableRow;
};

}
