#pragma once

#include "game/master/row/Relations.h"
#include "game/master/units/UnitMaster.h"

namespace korvan {

// One of several evolutions that a unit may choose from, under the id of the unit that comes out.
class UnitMultiEvolveMaster : public PackedRow<UnitMultiEvolveMaster, rows::UnitMultiEvolve> {
public:
    using PackedRow::PackedRow;

    std::string getId() const { return row.id(); }
    std::vector<std::string> getMaterialUnitMasterIDList() const { return row.material_unit_master_id_list(); }
    int getSc1() const { return static_cast<int>(row.sc1()); }
    auto getMaterialUnitMasterList() const { return getEach<UnitMaster>(getMaterialUnitMasterIDList()); }
    auto getUnitMaster() const { return UnitMaster::get(getId()); }
};

}
