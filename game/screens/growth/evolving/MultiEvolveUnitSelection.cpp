/*
 * Pairs a unit with one form, judges whether it can take that form, and holds the form that was
 * chosen. The stock is the snapshot of the last clear(), and isEvolvable is worked out once from
 * it, so a MultiEvolveUnit made before a clear() keeps its old answer.
 */
#include "game/screens/growth/evolving/MultiEvolveUnitSelection.h"

#include "game/master/owned/Unit2.h"
#include "game/master/units/UnitMultiEvolveMaster.h"

namespace korvan {

MultiEvolveUnit::MultiEvolveUnit(const Unit& unit, bool isInDeck, const std::string& multiEvolveMasterId)
    : EvolveUnitBase(unit, isInDeck)
    , multiEvolveMaster(UnitMultiEvolveMaster::get(multiEvolveMasterId))
{
    isEvolvable = MultiEvolveUnitSelection::getInstance()->canEvolve(unit, *multiEvolveMaster);
    createAfterUnit(*multiEvolveMaster->getUnitMaster());
}

void MultiEvolveUnitSelection::clear()
{
    EvolveUnitSelectionBase::clear();
    multiEvolveUnit = nullptr;
}

void MultiEvolveUnitSelection::setMultiEvolveUnit(std::shared_ptr<MultiEvolveUnit> chosen)
{
    multiEvolveUnit = std::move(chosen);
    setAfterUnit(multiEvolveUnit->getAfterUnit());
    // Comes after multiEvolveUnit is set, because getMultiEvolveMaster() reads it and would
    // otherwise give the earlier form or null.
    materialUnits = findMaterials(multiEvolveUnit->getBaseUnit(), *getMultiEvolveMaster());
}

MultiEvolveUnitSelection::Units MultiEvolveUnitSelection::findMaterials(
    const Unit& unit, const UnitMultiEvolveMaster& evolution) const
{
    return getStock().choose(evolution.getMaterialUnitMasterIDList(), *unit);
}

std::shared_ptr<UnitMultiEvolveMaster> MultiEvolveUnitSelection::getMultiEvolveMaster() const
{
    return multiEvolveUnit ? multiEvolveUnit->getMultiEvolveMaster() : nullptr;
}

bool MultiEvolveUnitSelection::canEvolve(const Unit& unit, const UnitMultiEvolveMaster& evolution) const
{
    // Both are needed: a unit one level below its highest is refused even with every material in
    // stock.
    return unit->isLevelMax() && getStock().hasAll(evolution.getMaterialUnitMasterIDList(), *unit);
}

int MultiEvolveUnitSelection::getSpentSC1() const
{
    // Costs nothing until a form is chosen.
    return multiEvolveUnit ? multiEvolveUnit->getMultiEvolveMaster()->getSc1() : 0;
}

}
