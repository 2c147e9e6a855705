/*
 * Links a unit to its successor and to the materials used up on the way. The ids come straight
 * from the row, and the unit getters look them up at each call. They return UnitMaster's shared
 * objects, so setting something on one of them changes it for its other holders too.
 */
#pragma once

#include "game/master/row/JsonRow.h"
#include "game/master/row/Relations.h"
#include "game/master/units/UnitMaster.h"

namespace korvan {

// The evolution of a unit into its one successor, under the id of the unit that evolves.
class UnitEvolveMaster : public JsonRow<UnitEvolveMaster, MasterTypes::TYPE_UNIT_EVOLVE, UnknownId::NONE> {
public:
    using JsonRow::JsonRow;

    std::string getID() const { return text("id"); }
    std::string getBeforeUnitMasterID() const { return text("before_unit_master_id"); }
    std::string getAfterUnitMasterID() const { return text("after_unit_master_id"); }
    std::vector<std::string> getMaterialUnitMasterIDList() const { return texts("material_unit_master_id_list"); }
    int getSc1() const { return integer("sc1"); }
    auto getBeforeUnitMaster() const { return UnitMaster::get(getBeforeUnitMasterID()); }
    auto getAfterUnitMaster() const { return UnitMaster::get(getAfterUnitMasterID()); }
    auto getMaterialUnitMasterList() const { return getEach<UnitMaster>(getMaterialUnitMasterIDList()); }
};

}
