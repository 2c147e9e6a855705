#include "game/screens/growth/evolving/EvolveUnitBase.h"

#include "game/master/owned/Unit2.h"

namespace korvan {

EvolveUnitBase::EvolveUnitBase(Unit baseUnit, bool isInDeck)
    : isInDeck(isInDeck)
    , baseUnit(std::move(baseUnit))
{
}

void EvolveUnitBase::createAfterUnit(const UnitMaster& result)
{
    const bool keepsSkill = baseUnit->getBaseUnitMaster()->getSkillMasterId() == result.getSkillMasterId();
    afterUnit = std::make_shared<Unit2>(result.getID(), 1, keepsSkill ? baseUnit->getSkillLevel() : 1,
        baseUnit->getLimitBreakRank(), baseUnit->getTrueAbilities());
    afterUnit->setCurrentSkillExperience(keepsSkill ? baseUnit->getCurrentSkillExperience() : 0);
    afterUnit->setFavorite(baseUnit->getFavorite());
}

}
