#include "game/screens/growth/evolving/EvolveUnitSelection.h"

#include "game/master/owned/Unit2.h"
#include "game/master/tutorial/TutorialContentMaster.h"
#include "game/master/units/UnitEvolveMaster.h"
#include "game/ui/units/showMaterial.h"
#include "game/userdata/UserData.h"

#include <algorithm>

namespace korvan {

namespace {

constexpr int PAGE_AFTER_EVOLVING = 4;

// The evolution of the lesson in evolving, for which the lesson lends the materials; else null.
std::shared_ptr<UnitEvolveMaster> getLessonEvolution()
{
    const auto lesson = UserData::getInstance()->getCurrentTutorialContent();
    const bool teachesIt = lesson && lesson->getType() == TutorialType::EVOLVE;
    return teachesIt ? UnitEvolveMaster::get(lesson->getUnitEvolveMasterId()) : nullptr;
}

bool isLent(const UnitEvolveMaster& evolution)
{
    const auto lesson = getLessonEvolution();
    return lesson && lesson->getID() == evolution.getID()
        && UserData::getInstance()->getTutorialPage() < PAGE_AFTER_EVOLVING;
}

}

EvolveUnit::EvolveUnit(const Unit& unit, bool isInDeck)
    : EvolveUnitBase(unit, isInDeck)
    , evolveMaster(unit->getEvolveMaster())
{
    isEvolvable = EvolveUnitSelection::getInstance()->canEvolve(unit);
    createAfterUnit(*evolveMaster->getAfterUnitMaster());
}

void EvolveUnitSelection::clear()
{
    EvolveUnitSelectionBase::clear();
    evolveMaster = nullptr;

    const auto lesson = getLessonEvolution();
    if (!lesson || !isLent(*lesson))
        return;
    ++unitCounts[lesson->getBeforeUnitMasterID()];
    for (const std::string& id : lesson->getMaterialUnitMasterIDList())
        ++unitCounts[id];
}

bool EvolveUnitSelection::canEvolve(const Unit& unit) const
{
    const auto evolution = unit->isLevelMax() ? unit->getEvolveMaster() : nullptr;
    return evolution && (isLent(*evolution) || getStock().hasAll(evolution->getMaterialUnitMasterIDList(), *unit));
}

void EvolveUnitSelection::setEvolveUnit(const EvolveUnit& chosen)
{
    evolveMaster = chosen.getEvolveMaster();
    setBeforeUnit(chosen.getBaseUnit());
    setAfterUnit(chosen.getAfterUnit());
    materialUnits = findMaterials(getBeforeUnit());
}

EvolveUnitSelection::Units EvolveUnitSelection::findMaterials(const Unit& unit) const
{
    const auto evolution = unit->getEvolveMaster();
    const auto ids = evolution->getMaterialUnitMasterIDList();
    if (!isLent(*evolution))
        return getStock().choose(ids, *unit);

    Units lent;
    std::ranges::transform(ids, std::back_inserter(lent), makeDisplayUnit);
    return lent;
}

int EvolveUnitSelection::getSpentSC1() const
{
    return evolveMaster ? evolveMaster->getSc1() : 0;
}

}
