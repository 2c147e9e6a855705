/*
 * Reads a recorded deck from JSON and writes it back, adding the quest's fields and the bike to
 * the party.
 */
#include "game/userdata/quests/QuestDeck.h"

#include "game/userdata/bikes/BikeBox.h"

namespace korvan {

QuestDeck::QuestDeck(json_t* deck)
    : RecordedParty(JsonFields(deck))
    , fields(deck)
{
    // The bike stays null unless the field holds an object.
    if (json_t* described = fields.value("bike_data"); json_is_object(described))
        bike = BikeBox::create(described);
}

JsonPtr QuestDeck::toJson() const
{
    return withParty(
        json::object({ { "difficulty", getDifficulty() }, { "rank", getRank() }, { "clear_time", getClearTime() },
            { "user_id", getUserId() }, { "name", getName() }, { "bike_data", bike ? bike->toJson() : nullptr } }));
}

}
