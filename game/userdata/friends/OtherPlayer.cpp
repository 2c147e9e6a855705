/*
 * Keeps the server's row and copies the plain fields out of it at once, while units are built on
 * first request and then reused. The getters are const, so the built units are kept in mutable
 * members.
 */
#include "game/userdata/friends/OtherPlayer.h"

#include "game/master/owned/Unit2.h"
#include "game/userdata/rows/RowFields.h"

namespace korvan {

OtherPlayer::OtherPlayer(json_t* described)
    : row(json::share(described))
{
    const RowFields fields(row);
    id = fields.text("id");
    name = fields.text("name");
    level = fields.integer("level");
    lastAccessedAt = fields.time("last_accessed_at");
}

json_t* OtherPlayer::findRentalRow(RentalUnitType type) const
{
    json_t* unit = json_object_get(json_object_get(row.get(), "rental_unit"), rentalKeyOf(type).c_str());
    // The word is empty for a type outside the six slots. This check also keeps getRentalUnit from
    // indexing past the end of its array.
    return json_is_object(unit) && !rentalWordOf(type).empty() ? unit : nullptr;
}

std::shared_ptr<Unit2> OtherPlayer::getLeaderUnit() const
{
    if (!leaderUnit)
        leaderUnit = std::make_shared<Unit2>(json_object_get(row.get(), "leader_unit"));
    return leaderUnit;
}

std::shared_ptr<Unit2> OtherPlayer::getRentalUnit(RentalUnitType type) const
{
    json_t* described = findRentalRow(type);
    if (!described)
        return nullptr;

    auto& unit = rentalUnits[static_cast<size_t>(type)];
    if (!unit)
        unit = Unit2::create(described);
    return unit;
}

JsonPtr OtherPlayer::toJson() const
{
    const JsonPtr lent = json::object();
    // Lent units are copied from the row as it came, so writing a player out doesn't build them.
    // The leader is built.
    for (RentalUnitType slot : RENTAL_SLOTS)
        if (json_t* unit = findRentalRow(slot))
            json::set(lent, rentalKeyOf(slot), unit);

    return json::object(
        { { "id", id }, { "name", name }, { "level", level }, { "last_accessed_at", std::to_string(lastAccessedAt) },
            { "leader_unit", getLeaderUnit()->toJson() }, { "rental_unit", lent } });
}

}
