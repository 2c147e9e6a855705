#pragma once

#include "game/platform/Singleton.h"
#include "game/screens/growth/evolving/EvolveUnitBase.h"
#include "game/screens/growth/evolving/EvolveUnitSelectionBase.h"

namespace korvan {

class UnitMultiEvolveMaster;

// A unit with one of the evolutions that it may choose from.
class MultiEvolveUnit : public EvolveUnitBase {
public:
    MultiEvolveUnit(const Unit& unit, bool isInDeck, const std::string& multiEvolveMasterId);

    const std::shared_ptr<UnitMultiEvolveMaster>& getMultiEvolveMaster() const { return multiEvolveMaster; }

private:
    std::shared_ptr<UnitMultiEvolveMaster> multiEvolveMaster;
};

class MultiEvolveUnitSelection : public EvolveUnitSelectionBase, public Singleton<MultiEvolveUnitSelection> {
public:
    MultiEvolveUnitSelection() { MultiEvolveUnitSelection::clear(); }
    void clear() override;

    // The unit that evolves has been chosen before, and stays.
    void setMultiEvolveUnit(std::shared_ptr<MultiEvolveUnit> chosen);
    const std::shared_ptr<MultiEvolveUnit>& getMultiEvolveUnit() const { return multiEvolveUnit; }
    std::shared_ptr<UnitMultiEvolveMaster> getMultiEvolveMaster() const;

    // One entry for each material, null where the player has none to spare.
    Units findMaterials(const Unit& unit, const UnitMultiEvolveMaster& evolution) const;

    // At its highest level, and with materials to spare. A favourite, a member of a deck and the unit itself are none.
    bool canEvolve(const Unit& unit, const UnitMultiEvolveMaster& evolution) const;
    int getSpentSC1() const override;

private:
    std::shared_ptr<MultiEvolveUnit> multiEvolveUnit;
};

}
