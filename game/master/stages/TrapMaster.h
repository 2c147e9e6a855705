#pragma once

#include "game/master/row/JsonRow.h"
#include "game/master/row/SharedRow.h"

#include <functional>

namespace korvan {

// What a place for a trap on the road may turn out to be: one weight for each type.
class TrapMaster : public SharedRow<JsonRow<TrapMaster, MasterTypes::TYPE_TRAP>> {
public:
    enum class Type {
        FIRE,
        FIRE_ALT,
        WATER,
        WATER_ALT,
        FOREST,
        FOREST_ALT,
        LIGHT,
        LIGHT_ALT,
        DARK,
        DARK_ALT,
        PLUMECRASH_RED,
        PLUMECRASH_YELLOW,
        PLUMECRASH_BLUE,
        LASER,
        GRAVITATIONAL_FIELD,
        WHISKERTON_FIRE,
        WHISKERTON_WATER,
        WHISKERTON_FOREST,
        WHISKERTON_CLUB,
        RUBBLE,
        MORROWGILD_FOREST,
        EMPTY,
    };

    explicit TrapMaster(Source source);

    void iterateAvailableTrapTypes(const std::function<void(Type)>& visit) const;

    // EMPTY for a row without any weight.
    Type getRandomType() const;

private:
    std::vector<int> rates; // by Type
};

}
