// The effects that stay on the party's side.
#include "game/battle/actions/party/BattleAnimUnitBase.h"

#include "game/battle/hud/BikeColorBlinkLayer.h"
#include "game/battle/hud/BikeHudEffectLayer.h"
#include "game/battle/hud/BikeHudLayer.h"
#include "game/battle/hud/BikeUnitLayer.h"
#include "game/battle/ride/BikeActionController.h"
#include "game/battle/rules/BikeState.h"
#include "game/battle/rules/actions/BikeBattleAction.h"
#include "game/battle/rules/hits/skillRules.h"
#include "game/battle/rules/party/BikeAf.h"
#include "game/battle/rules/party/BikeUnit.h"
#include "game/battle/stages/BikeActionLayer.h"
#include "game/master/skills/SkillComponentMaster.h"

namespace korvan {

void BattleAnimUnitBase::execEffect()
{
    switch (getComponent()->getCategory()) {
    case SkillCategory::HEAL: execHeal(); break;
    case SkillCategory::BUFF: execBuff(); break;
    case SkillCategory::ITEM: execItem(); break;
    case SkillCategory::SPHERE_CHANGE: execSphere(); break;
    case SkillCategory::RISK: execRiskDamage(); break;
    case SkillCategory::COUNTERACT: execCounteract(); break;
    default: break;
    }
    markActionDone();
}

void BattleAnimUnitBase::execItem()
{
    actionController->startItem(getComponent(), skillRules::getPower(*action).getValue());
}

void BattleAnimUnitBase::execSphere()
{
    const auto component = getComponent();
    // An effect without a target element leaves the spheres as they are; front() of an empty list
    // would be undefined.
    if (component->getTargetElementList().empty())
        return;

    BikeState& battle = *BikeState::getInstance();
    const Element element = component->getTargetElementList().front();
    // The battle state keeps the element together with its period, while the layer is told
    // separately to change the spheres. Both get the first target element; further ones in the
    // list are ignored.
    battle.setFixedSphereElement(element, skillRules::getPower(*action).getPeriod());
    actionLayer->changeSpheresElement(element);
    // The skill's owner is recorded through one of two setters. An action without a unit must have
    // an AF here, since the else branch dereferences it unchecked.
    if (action->getSubjectUnit())
        battle.setSphereSkillSubjectIndex(action->getSubjectUnit()->getIndex());
    else
        battle.setSphereSkillSubjectAfIndex(action->getSubjectAf()->getIndex());
    battle.setSphereSkillSubjectPlayerNr(action->getPlayerNr());
}

void BattleAnimUnitBase::execHeal()
{
    // healParty comes first because its result is the amount on the label.
    const int amount = skillRules::healParty(*action);
    colorBlinkLayer->playGreenBlink();

    const Point place = unitLayer->getUnitPosition();
    // The skill's name and the owner's indices go along for a unit whose player number is 1 or
    // higher. An AF's heal, or that of a unit numbered 0, gets the plain label.
    if (const auto& unit = action->getSubjectUnit(); unit && unit->getPlayerNr() >= 1)
        hudEffectLayer->playRecoverLabel(
            place, amount, skillRules::getSkillName(*action), unit->getPlayerNr(), unit->getIndex());
    else
        hudEffectLayer->playRecoverLabel(place, amount);
}

void BattleAnimUnitBase::execBuff()
{
    skillRules::layBuffOnParty(*action);

    const auto component = getComponent();
    // The buff has been laid by now whatever its type. The two agility types must also reach the
    // spheres, once for each target element.
    if (component->getType() != SkillComponentType::BUFF_AGILITY
        && component->getType() != SkillComponentType::BUFF_AGILITY_FEVER)
        return;
    for (Element element : component->getTargetElementList())
        actionLayer->changeSpheresAgility(element, *component, skillRules::getPower(*action).getValue());
}

void BattleAnimUnitBase::execRiskDamage()
{
    // The price that payWithHp returns is the number shown as damage over the party.
    const int price = skillRules::payWithHp(*action);
    colorBlinkLayer->playRedBlink();
    hudLayer->shake();
    showDamageLabel({ .position = unitLayer->getUnitPosition(), .damage = price });
    blinkLeader();
}

void BattleAnimUnitBase::execCounteract()
{
    skillRules::counteract(*getComponent());
}

}
