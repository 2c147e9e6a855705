#include "game/userdata/quests/QuestDeck.h"

#include "game/userdata/UserData.h"
#include "game/userdata/bikes/BikeBox.h"
#include "game/userdata/events/ClearTimeRanking.h"

namespace korvan {

QuestDeck::QuestDeck(json_t* deck)
    : RecordedParty(JsonFields(deck))
    , fields(deck)
{
    if (json_t* described = fields.value("bike_data"); json_is_object(described))
        bike = BikeBox::create(described);
}

JsonPtr QuestDeck::toJson() const
{
    return withParty(
        json::object({ { "difficulty", getDifficulty() }, { "rank", getRank() }, { "clear_time", getClearTime() },
            { "user_id", getUserId() }, { "name", getName() }, { "bike_data", bike ? bike->toJson() : nullptr } }));
}

std::vector<std::shared_ptr<QuestDeck>> ClearTimeRanking::getDeckList() const
{
    return UserData::toRecords<QuestDeck>(decks);
}

std::vector<std::shared_ptr<QuestDeck>> ClearTimeRanking::getClearTimeRankingByDifficulty(int difficulty) const
{
    return UserData::toRecords<QuestDeck>(getDeckRowsByDifficulty(difficulty));
}

}
