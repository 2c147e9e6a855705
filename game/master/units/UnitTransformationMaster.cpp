/*
 * Searches the transformations by the unit that comes out, which isn't the row's key, so both
 * functions walk the table.
 */
#include "game/master/units/UnitTransformationMaster.h"

namespace korvan {

std::shared_ptr<UnitTransformationMaster> UnitTransformationMaster::searchForAfterUnit(const std::string& unitMasterId)
{
    for (auto transformation : rows::UnitTransformation::all()) {
        if (transformation.after_transformation_unit_master_id() == unitMasterId)
            return create(transformation.raw());
    }
    return nullptr;
}

std::set<std::string> UnitTransformationMaster::getAfterTransformationUnitIds()
{
    std::set<std::string> ids;
    // Several units may turn into the same one; the set keeps its id once.
    for (auto transformation : rows::UnitTransformation::all())
        ids.insert(transformation.after_transformation_unit_master_id());
    return ids;
}

}
