#pragma once

#include "game/screens/garage/parts/PartsInfo.h"
#include "game/userdata/UserData.h"

// What the garage's lists hold, and in which order.
namespace korvan::garageLists {

using Bike = std::shared_ptr<BikeBox>;
using Bikes = std::vector<Bike>;

// As the player has chosen.
void sortBikes(Bikes& bikes);

// The current deck's bike, then those of other decks, then the rest; each group sorted.
Bikes listBikes();

struct StockedParts {
    PartsInfo parts;
    int count = 0; // in stock
    int updatedAt = 0;
    bool isFitted = false; // to the bike at hand
};
using Stock = std::vector<StockedParts>;

// The player's whole stock of main or sub parts.
Stock listStock(bool isMain);

// What can stand in a bike's slots for sub parts: what it carries now, then the rest of the stock.
Stock listSubPartsFor(const BikeBox& bike);

}
