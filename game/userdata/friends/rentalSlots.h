/*
 * Ties each rental slot to its word and its JSON key, for reading and writing players.
 */
#pragma once

#include "game/master/elements/Element.h"

#include <array>
#include <string>

namespace korvan {

inline constexpr std::array RENTAL_SLOTS = { RentalUnitType::FIRE, RentalUnitType::WATER, RentalUnitType::FOREST,
    RentalUnitType::LIGHT, RentalUnitType::DARK, RentalUnitType::FREE };

// The server's word for a slot; "" for a number that is none.
inline std::string rentalWordOf(RentalUnitType slot)
{
    // In the order of the enum's numbers, which serve as the index.
    constexpr const char* WORDS[] = { "fire", "water", "forest", "light", "dark", "free" };
    const auto index = static_cast<size_t>(slot);
    return index < std::size(WORDS) ? WORDS[index] : "";
}

inline std::string rentalKeyOf(RentalUnitType slot)
{
    // An unknown slot gives just "rental_unit_", not an empty key, so test the word to detect one.
    return "rental_unit_" + rentalWordOf(slot);
}

}
