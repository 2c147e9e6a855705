#pragma once

#include <memory>

namespace korvan {

class Unit2;
class UnitMaster;

// A unit that may evolve, and what it would become.
class EvolveUnitBase {
public:
    using Unit = std::shared_ptr<Unit2>;

    const Unit& getBaseUnit() const { return baseUnit; }
    const Unit& getAfterUnit() const { return afterUnit; }

    bool isInDeck;
    bool isEvolvable = false; // now, with what the player has

protected:
    EvolveUnitBase(Unit baseUnit, bool isInDeck);

    // It begins at level 1, and keeps its limit break, its abilities and its lock. The skill stays trained if it stays
    // the same skill.
    void createAfterUnit(const UnitMaster& result);

private:
    Unit baseUnit;
    Unit afterUnit;
};

}
