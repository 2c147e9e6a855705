#pragma once

#include "game/master/units/UnitMultiEvolveMaster.h"

namespace korvan {

// The evolutions that a unit may choose from, under that unit's id.
class UnitMultiEvolveCompoundMaster : public PackedRow<UnitMultiEvolveCompoundMaster, rows::UnitMultiEvolveCompound> {
public:
    using PackedRow::PackedRow;

    std::string getId() const { return row.id(); }
    auto getUnitMaster() const { return UnitMaster::get(getId()); }
    bool hasAvailableEvolution() const { return !getAvailableUnitMultiEvolveMasterList().empty(); }

    // Those whose result can be had now, in the row's order.
    std::vector<std::shared_ptr<UnitMultiEvolveMaster>> getAvailableUnitMultiEvolveMasterList() const;
};

}
