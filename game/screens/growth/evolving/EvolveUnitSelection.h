#pragma once

#include "game/platform/Singleton.h"
#include "game/screens/growth/evolving/EvolveUnitBase.h"
#include "game/screens/growth/evolving/EvolveUnitSelectionBase.h"

namespace korvan {

class UnitEvolveMaster;

// A unit with the evolution into its one successor.
class EvolveUnit : public EvolveUnitBase {
public:
    // The unit's kind has an evolution.
    EvolveUnit(const Unit& unit, bool isInDeck);

    const std::shared_ptr<UnitEvolveMaster>& getEvolveMaster() const { return evolveMaster; }

private:
    std::shared_ptr<UnitEvolveMaster> evolveMaster;
};

class EvolveUnitSelection : public EvolveUnitSelectionBase, public Singleton<EvolveUnitSelection> {
public:
    EvolveUnitSelection() { EvolveUnitSelection::clear(); }
    void clear() override;
    void setEvolveUnit(const EvolveUnit& chosen);
    const std::shared_ptr<UnitEvolveMaster>& getEvolveMaster() const { return evolveMaster; }

    // One entry for each material of the unit's evolution, null where the player has none to spare.
    Units findMaterials(const Unit& unit) const;

    // At its highest level, and with materials to spare. A favourite, a member of a deck and the unit itself are none.
    bool canEvolve(const Unit& unit) const;
    int getSpentSC1() const override;

private:
    std::shared_ptr<UnitEvolveMaster> evolveMaster;
};

}
