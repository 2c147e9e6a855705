#pragma once

#include "game/master/row/JsonRow.h"

namespace korvan {

// The experience curve of a unit.
class UnitGrowthMaster : public JsonRow<UnitGrowthMaster, MasterTypes::TYPE_UNIT_GROWTH> {
public:
    using JsonRow::JsonRow;

    std::string getID() const { return text("id"); }
    int getMaxLevel() const { return integer("max_level"); }

    // What it takes from this level to the next; 0 beyond the curve. Only a key in plain decimals is found.
    int getNextExperienceByLevel(int level) const
    {
        return integer("level_table." + std::to_string(level) + ".next_experience");
    }
};

}
