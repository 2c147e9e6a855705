#pragma once

#include "game/userdata/bikes/BikeBox.h"
#include "game/userdata/decks/RecordedParty.h"

namespace korvan {

// The deck with which a rider holds a place in a ranking.
class RankedDeck : public RecordedParty {
public:
    explicit RankedDeck(const JsonFields& record)
        : RecordedParty(record)
        , fields(record)
    {
    }

    std::string getName() const { return fields.text("name"); }
    std::string getUserId() const { return fields.text("user_id"); }
    // Null for a deck without a bike.
    std::shared_ptr<BikeSkinMaster> getBikeSkin() const
    {
        json_t* bike = fields.value("bike_data");
        return json_is_object(bike) ? BikeBox(bike).getBikeSkinMaster() : nullptr;
    }

private:
    JsonFields fields;
};

}
