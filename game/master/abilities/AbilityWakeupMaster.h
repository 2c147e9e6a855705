#pragma once

#include "game/master/row/LevelTable.h"
#include "game/master/row/Relations.h"
#include "game/master/units/UnitMaster.h"

namespace korvan {

// What it costs to raise an ability to one level.
class AbilityWakeupRow : JsonFields {
public:
    explicit AbilityWakeupRow(const JsonFields& level = {})
        : JsonFields(level)
    {
    }

    int getSc1() const { return integer("sc1"); }
    std::vector<std::string> getMaterialUnitMasterIdList() const { return texts("material_unit_master_id_list"); }

    // Looked up at each call: a wake-up often asks for a copy of the very unit that has the ability.
    auto getMaterialUnitMasterList() const { return getEach<UnitMaster>(getMaterialUnitMasterIdList()); }
};

class AbilityWakeupMaster
    : public LevelTableRow<AbilityWakeupMaster, MasterTypes::TYPE_ABILITY_WAKEUP, AbilityWakeupRow> {
public:
    using LevelTableRow::LevelTableRow;
};

}
