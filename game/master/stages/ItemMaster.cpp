/*
 * Reads a row's item weights once, at construction, into a list indexed by BikeMapItemType, then
 * answers from it which types can appear and draws one. A draw of RANDOM leads to a second draw
 * among fixed outcomes.
 */
#include "game/master/stages/ItemMaster.h"

#include "game/base/Random.h"

#include <algorithm>

namespace korvan {

namespace {

using Type = ItemMaster::BikeMapItemType;

// In the order of BikeMapItemType.
constexpr const char* RATE_KEYS[] = { "empty_rate", "flight_rate", "mini_flight_rate", "magnet_rate", "invincible_rate",
    "random_rate", "fever_rate", "skill_turn_rate", "sphere_change_fire", "sphere_change_water", "sphere_change_forest",
    "sphere_change_light", "sphere_change_dark", "sphere_change_rainbow" };

constexpr Type RANDOM_OUTCOMES[] = { Type::FLIGHT, Type::MAGNET, Type::INVINCIBLE };

}

ItemMaster::ItemMaster(Source source)
    : SharedRow(std::move(source))
{
    // A key's place becomes its type's index in rates, so a new key and its enumerator must go in
    // at the same place.
    for (const char* key : RATE_KEYS)
        rates.push_back(integer(key));
}

void ItemMaster::iterateAvailableItemTypes(const std::function<void(Type)>& visit) const
{
    for (size_t index = static_cast<size_t>(Type::FLIGHT); index < rates.size(); ++index) {
        const auto type = static_cast<Type>(index);
        const bool comesByChance = getRandomRate() > 0 && type < Type::RANDOM;
        if (type != Type::RANDOM && (rates[index] > 0 || comesByChance))
            visit(type);
    }
}

bool ItemMaster::isGeneratedRandomly() const
{
    // EMPTY counts too: EMPTY 50 and MAGNET 50 make two, so the outcome is open.
    return getRandomRate() > 0 || std::ranges::count_if(rates, [](int rate) { return rate > 0; }) >= 2;
}

Type ItemMaster::getRandomType() const
{
    Random& random = *Random::getInstance();
    const auto type = static_cast<Type>(random.drawByWeight(rates).value_or(0));
    // The three equal weights give an index of 0 to 2 and must match RANDOM_OUTCOMES in number.
    return type == Type::RANDOM ? RANDOM_OUTCOMES[*random.drawByWeight({ 1, 1, 1 })] : type;
}

}
