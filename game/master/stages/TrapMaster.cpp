/*
 * Loads one weight for each trap type into a list indexed by Type, then reports the types that
 * have a weight or draws one by weight.
 */
#include "game/master/stages/TrapMaster.h"

#include "game/base/Random.h"

namespace korvan {

namespace {

// In the order of TrapMaster::Type.
constexpr const char* RATE_KEYS[] = { "fire_rate", "fire_alt_rate", "water_rate", "water_alt_rate", "forest_rate",
    "forest_alt_rate", "light_rate", "light_alt_rate", "dark_rate", "dark_alt_rate", "squall_red_rate",
    "squall_yellow_rate", "squall_blue_rate", "laser_rate", "gravitational_field_rate", "whiskerton_fire_rate",
    "whiskerton_water_rate", "whiskerton_forest_rate", "whiskerton_club_rate", "rubble_rate", "tessaly_forest_rate",
    "empty_rate" };

}

TrapMaster::TrapMaster(Source source)
    : SharedRow(std::move(source))
{
    // The weight at index i belongs to the type numbered i, which holds only while keys and
    // enumerators stay in the same order.
    for (const char* key : RATE_KEYS)
        rates.push_back(integer(key));
}

void TrapMaster::iterateAvailableTrapTypes(const std::function<void(Type)>& visit) const
{
    for (size_t type = 0; type < rates.size(); ++type) {
        // EMPTY is visited too when it has a weight, unlike in ItemMaster.
        if (rates[type] != 0)
            visit(static_cast<Type>(type));
    }
}

TrapMaster::Type TrapMaster::getRandomType() const
{
    const auto drawn = Random::getInstance()->drawByWeight(rates);
    return drawn ? static_cast<Type>(*drawn) : Type::EMPTY;
}

}
