#pragma once

#include <string>

namespace korvan {

// The gacha's page that the player has come from.
struct GachaPlace {
    std::string gachaId; // "" for a way that didn't begin at a gacha
    size_t gachaCount = 0; // how many there were
};

// Puts that page in place of the running scene, or goes back to what lies below when the gacha is no longer on offer.
void returnToGacha(const GachaPlace& place);

}
