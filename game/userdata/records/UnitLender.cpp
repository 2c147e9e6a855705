/*
 * Tells which rental slots a lender's row fills, by looking up a JSON path for each unit type.
 */
#include "game/userdata/records/UnitLender.h"

#include "game/base/LazyJSON.h"

namespace korvan {

namespace {

// By RentalUnitType.
constexpr std::string_view SLOT_PATHS[] = {
    "rental_unit.rental_unit_fire",
    "rental_unit.rental_unit_water",
    "rental_unit.rental_unit_forest",
    "rental_unit.rental_unit_light",
    "rental_unit.rental_unit_dark",
    "rental_unit.rental_unit_free",
};

}

UnitLender::UnitLender(json_t* row)
    : row(json::share(row))
{
}

std::string UnitLender::getID() const
{
    return LazyJSON::getStringByPath(row.get(), "id");
}

bool UnitLender::hasRentalUnitByType(RentalUnitType type) const
{
    auto slot = static_cast<size_t>(type);
    // The bound is tested first, so a type outside the table gives false and never indexes past
    // its end.
    return slot < std::size(SLOT_PATHS) && LazyJSON::getObjectByPath(row.get(), SLOT_PATHS[slot]);
}

}
