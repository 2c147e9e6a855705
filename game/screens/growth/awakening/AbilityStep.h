#pragma once

#include "game/master/abilities/AbilityMaster.h"

#include <memory>
#include <string>
#include <vector>

namespace korvan {

class MaterialStock;
class Unit2;

// One ability of a unit on its way to the next level, with what that takes.
struct AbilityStep {
    using Unit = std::shared_ptr<Unit2>;

    Unit unit;
    std::shared_ptr<AbilityMaster> ability;
    int level = 1; // the one that it reaches; 1 wakes it
    std::vector<std::string> kinds;
    std::vector<Unit> materials; // one for each kind, null where the player has none to spare
    int coins = 0;

    // Of the abilities that can still rise, in the unit's order.
    static std::vector<AbilityStep> findAll(const Unit& unit, const MaterialStock& stock);

    bool hasMaterials() const;
    int countOwned(const std::string& kind) const;
    // Blank for a level that nobody has written about.
    AbilityDescriptionRow describe(int atLevel) const;
};

}
