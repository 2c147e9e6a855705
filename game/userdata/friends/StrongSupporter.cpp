/*
 * Builds all units of a packed row at construction, and hands them out by slot afterwards.
 */
#include "game/userdata/friends/StrongSupporter.h"

#include "game/master/owned/Unit2.h"

namespace korvan {

namespace {

std::shared_ptr<Unit2> makeUnit(rows::StrongSupporterLeaderUnit unit)
{
    return std::make_shared<Unit2>(unit.unit_master_id(), unit.level(), unit.skill_level(), unit.limit_break_rank());
}

std::shared_ptr<Unit2> makeLentUnit(rows::StrongSupporterLeaderUnit unit)
{
    // An empty master id marks a slot with nothing to lend.
    return std::string(unit.unit_master_id()).empty() ? nullptr : makeUnit(unit);
}

}

StrongSupporter::StrongSupporter(Source source)
    : PackedRow(std::move(source))
{
    if (!row.leader_unit())
        return;

    leaderUnit = makeUnit(row.leader_unit());
    // The order must follow the numbers of RentalUnitType, because getRentalUnit uses the type as
    // the index. A swap here would lend units under the wrong element.
    rentalUnits = { makeLentUnit(row.rental_unit_fire()), makeLentUnit(row.rental_unit_water()),
        makeLentUnit(row.rental_unit_forest()), makeLentUnit(row.rental_unit_light()),
        makeLentUnit(row.rental_unit_dark()), makeLentUnit(row.rental_unit_free()) };
}

std::shared_ptr<Unit2> StrongSupporter::getRentalUnit(RentalUnitType type) const
{
    const auto slot = static_cast<size_t>(type);
    // A type beyond the last slot gives null, as an empty slot does.
    return slot < rentalUnits.size() ? rentalUnits[slot] : nullptr;
}

}
