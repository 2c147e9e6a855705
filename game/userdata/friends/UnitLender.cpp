/*
 * Answers questions about a lender straight from the JSON row by path, without building units, and
 * turns the stored rows of friends and supporters into objects for UserData.
 */
#include "game/userdata/friends/UnitLender.h"

#include "game/base/LazyJSON.h"
#include "game/userdata/UserData.h"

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
    // The range is checked first, so a type outside the six never reads past the table.
    return slot < std::size(SLOT_PATHS) && LazyJSON::getObjectByPath(row.get(), SLOT_PATHS[slot]);
}

UserData::List<Friend> UserData::getFriendBox() const
{
    return toRecords<Friend>(findRows(TYPE_FRIENDS));
}

std::shared_ptr<Friend> UserData::getFriendById(const std::string& id) const
{
    // Each call builds a new Friend from the row, so two callers don't share one, and a changed
    // favourite must be saved to be kept.
    return Friend::create(findByIdentifier(TYPE_FRIENDS, id).get());
}

UserData::List<Supporter> UserData::getSupporterBox() const
{
    return toRecords<Supporter>(findRows(TYPE_SUPPORTER));
}

}
