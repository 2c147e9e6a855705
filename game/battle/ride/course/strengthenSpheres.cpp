/*
 * Goes through a block's spheres column by column, first fixing the colour of their groups and
 * then working out each sphere's value from its element, the buffs and a random roll.
 */
#include "game/battle/ride/course/strengthenSpheres.h"

#include "game/base/Random.h"
#include "game/battle/rules/BikeState.h"
#include "game/battle/rules/buffs/BikeBuff.h"

#include <algorithm>

namespace korvan {

namespace {

// Buffs and abilities make a sphere worth more. An ability's strength takes the place of a buff's.
void strengthen(BikeReadSphereData& sphere, const BikeState& battle)
{
    const Element element = sphere.group->getElement();
    const auto type = sphere.isFever ? SkillComponentType::BUFF_AGILITY_FEVER : SkillComponentType::BUFF_AGILITY;
    for (const auto& buff : battle.getBuffs()) {
        // Values aren't added up: the last buff that matches wins.
        if (buff->getUnitSkillComponentType() == type && std::ranges::count(buff->getTargetElementList(), element))
            sphere.value = buff->getValue();
    }
    // At a ratio of 0.25 the limit is 75, so rolls of 1 to 75 replace the value.
    if (Random::getInstance()->getRandomInt(1, 100) <= (1 - battle.getAbilitySphereStrengthRatio(element)) * 100)
        sphere.value = battle.getAbilitySphereStrengthAgility(element);
}

}

void strengthenSpheres(BikeReadMapData& data)
{
    const BikeState& battle = *BikeState::getInstance();
    const Element fixedElement = battle.getFixedSphereElement();
    for (auto& column : data.spheres) {
        for (BikeReadSphereData& sphere : column) {
            if (sphere.isFirst && !sphere.isFever && fixedElement != BikeState::NO_ELEMENT)
                sphere.group->setElement(fixedElement);
        }
        // A second pass, because strengthen reads the element that the first one may have changed.
        for (BikeReadSphereData& sphere : column) {
            if (sphere.group)
                strengthen(sphere, battle);
        }
    }
}

}
