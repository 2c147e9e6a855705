#pragma once

#include "game/master/owned/MaterialStock.h"

namespace korvan {

// What the player has chosen to evolve, shared by the screens of that road; and what there is to evolve it with, as it
// was when the road was last entered.
class EvolveUnitSelectionBase {
public:
    using Unit = std::shared_ptr<Unit2>;
    using Units = std::vector<Unit>;

    // Forgets the choice and counts the player's units anew.
    virtual void clear();
    virtual int getSpentSC1() const = 0;

    const Unit& getBeforeUnit() const { return beforeUnit; }
    void setBeforeUnit(Unit unit) { beforeUnit = std::move(unit); }
    const Unit& getAfterUnit() const { return afterUnit; }
    void setAfterUnit(Unit unit) { afterUnit = std::move(unit); }

    // One entry for each material needed, null where the player has none to spare.
    const Units& getMaterialUnits() const { return materialUnits; }
    bool hasAllMaterials() const;
    std::vector<std::string> getMaterialUnitIds() const; // of those there are
    bool isUsingRareUnitAsMaterial() const;

    // By unit master id. The unit that evolves doesn't count.
    int getUnitCount(const std::string& unitMasterId, const Unit2& evolving) const;

protected:
    using Counts = std::unordered_map<std::string, int>;

    EvolveUnitSelectionBase() = default;
    ~EvolveUnitSelectionBase() = default;

    const MaterialStock& getStock() const { return stock; }

    Units materialUnits;
    Counts unitCounts;

private:
    Unit beforeUnit;
    Unit afterUnit;
    MaterialStock stock{ {}, {}, {} };
};

}
