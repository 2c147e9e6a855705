/*
 * Reads a bike's parts from JSON, sums their levels and writes them back under the same keys, so
 * that a subclass adds only its own fields.
 */
#include "game/userdata/bikes/BikeAssembly.h"

namespace korvan {

BikeAssembly::BikeAssembly(const JsonFields& bike)
    : skinId(bike.text("bike_skin_master_id"))
    , skin(BikeSkinMaster::get(skinId))
    , mainParts(BikeMainParts::create(bike.text(BikeMainParts::KEY_ID), bike.integer(BikeMainParts::KEY_LEVEL), 0))
{
    for (json_t* part : json::items(bike.value("bike_sub_parts")))
        subParts.push_back(BikeSubParts::create(part));
}

// `skinId` is declared before `skin`, so the id is taken from the parameter before that is moved
// away. With the members swapped it would be empty.
BikeAssembly::BikeAssembly(
    std::shared_ptr<BikeSkinMaster> skin, std::shared_ptr<BikeMainParts> mainParts, SubPartsList subParts)
    : skinId(skin ? skin->getId() : "")
    , skin(std::move(skin))
    , mainParts(std::move(mainParts))
    , subParts(std::move(subParts))
{
}

int BikeAssembly::getTotalPartsLevel() const
{
    // A main part of level 5 with sub parts of levels 3 and 2 gives 10.
    int total = mainParts ? mainParts->getLevel() : 0;
    for (const auto& part : subParts)
        total += part->getLevel();
    return total;
}

JsonPtr BikeAssembly::withAssembly(JsonPtr bike) const
{
    const JsonPtr fitted = json::array();
    for (const auto& part : subParts)
        json::append(fitted, part->toJson());

    // Written from the kept id and not from `skin`, so a bike of an unknown kind doesn't lose its
    // id when saved.
    json::set(bike, "bike_skin_master_id", skinId);
    json::set(bike, BikeMainParts::KEY_ID, mainParts ? mainParts->getMasterId() : "");
    json::set(bike, BikeMainParts::KEY_LEVEL, mainParts ? mainParts->getLevel() : 0);
    json::set(bike, "bike_sub_parts", fitted);
    return bike;
}

}
