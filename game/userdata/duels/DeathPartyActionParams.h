#pragma once

#include "game/master/row/JsonFields.h"

namespace korvan {

// How one side's run of a duel went.
class DeathPartyActionParams : JsonFields {
public:
    using JsonFields::JsonFields;

    std::vector<int> getDefeatEnemyLapTimes() const { return integers("defeat_enemy_lap_time"); }
};

}
