#pragma once

#include "engine/relay/Hashtable.h"

#include <memory>

namespace korvan {

class Unit2;

// Where a table holds one unit.
struct UnitKeys {
    std::string masterId;
    std::string level;
    std::string skillLevel;
    std::string limitBreakRank;
    std::string abilityIds;
    std::string abilityLevels;
};

void putUnit(relay::Hashtable& table, const UnitKeys& keys, const Unit2& unit);

// Null for a kind that the tables don't know. Unknown abilities are left out, and levels are held to what is possible.
std::shared_ptr<Unit2> readUnit(const relay::Hashtable& table, const UnitKeys& keys);

}
