#pragma once

#include "game/master/bikes/BikePartsGrowthMaster.h"
#include "game/master/bikes/BikePartsSkillGrowthMaster.h"

namespace korvan {

// What main parts and sub parts of a bike have in common. A level table whose id names no row is null.
template <class Self, class View>
class BikePartsRow : public PackedRow<Self, View> {
protected:
    using PackedRow<Self, View>::row;

public:
    using PackedRow<Self, View>::PackedRow;

    std::string getId() const { return row.id(); }
    std::string getName() const { return row.name(); }
    int getMaxLevel() const { return row.max_level(); }
    int getRarity() const { return row.rarity(); }
    std::string getHint() const { return row.hint(); }
    auto getBikePartsGrowthMaster() const { return BikePartsGrowthMaster::get(row.bike_parts_growth_master_id()); }
    auto getBikePartsSkillGrowthMaster() const
    {
        return BikePartsSkillGrowthMaster::get(row.bike_parts_skill_growth_master_id());
    }
};

}
