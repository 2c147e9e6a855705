/*
 * Finds the price row for a lap of an incubator by filtering the whole table and taking the first
 * row that reaches the lap.
 */
#include "game/master/raids/goods/RaidIncubatorMaterialMaster.h"

namespace korvan {

std::vector<std::shared_ptr<RaidIncubatorMaterialMaster>> RaidIncubatorMaterialMaster::getAllByIncubatorId(
    const std::string& id)
{
    auto materials = getAll();
    std::erase_if(materials, [&](const auto& material) { return material->getRaidIncubatorMasterId() != id; });
    return materials;
}

std::shared_ptr<RaidIncubatorMaterialMaster> RaidIncubatorMaterialMaster::getByIncubatorIdAndLap(
    const std::string& id, int lap)
{
    for (const auto& material : getAllByIncubatorId(id)) {
        // Rows must stand in rising lap order with `ANY_LAP` last. With 3, 10 and -1, lap 2 takes
        // the first, lap 4 the second and lap 11 the third.
        if (material->getLapNumber() >= lap || material->getLapNumber() == ANY_LAP)
            return material;
    }
    return nullptr;
}

}
