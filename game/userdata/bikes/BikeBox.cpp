/*
 * Turns a stored row into a bike and back: the base class handles the parts, this one the bike's
 * own fields.
 */
#include "game/userdata/bikes/BikeBox.h"

#include "game/userdata/UserData.h"
#include "game/userdata/rows/RowFields.h"

namespace korvan {

BikeBox::BikeBox(json_t* row)
    : BikeAssembly(JsonFields(row))
{
    const RowFields fields(json::share(row));
    id = fields.text("id");
    name = fields.text("name");
    isFavorite = fields.truth("favorite");
    createdAt = fields.time("created_at");
}

std::shared_ptr<BikeBox> BikeBox::get(const std::string& id)
{
    return UserData::toRecord<BikeBox>(UserData::getInstance()->findByIdentifier(UserData::TYPE_BIKE_BOX, id));
}

JsonPtr BikeBox::toJson() const
{
    // The time is written as decimal text, so 1700000000 becomes "1700000000", and the constructor
    // reads it back through `fields.time`.
    return withAssembly(json::object(
        { { "id", id }, { "name", name }, { "favorite", isFavorite }, { "created_at", std::to_string(createdAt) } }));
}

bool BikeBox::save() const
{
    return UserData::getInstance()->saveRecord(UserData::TYPE_BIKE_BOX, id, toJson());
}

}
