// What an attack shows of a hit on the enemy.
#include "game/battle/actions/party/BattleAnimUnitBase.h"

#include "game/base/Resources.h"
#include "game/base/saturatingInt.h"
#include "game/battle/hud/BikeEnemyLayer.h"
#include "game/battle/hud/BikeHudLayer.h"
#include "game/battle/hud/BikeUnitEffectLayer.h"
#include "game/battle/rules/actions/BikeBattleAction.h"
#include "game/battle/rules/battle.h"
#include "game/battle/rules/enemy/BikeEnemy.h"
#include "game/battle/rules/formulas/BikeDamageCalculator.h"
#include "game/battle/rules/hits/skillRules.h"
#include "game/battle/rules/party/BikeAf.h"
#include "game/battle/rules/party/BikeUnit.h"
#include "game/master/enemies/EnemyMaster.h"
#include "game/master/skills/SkillMaster.h"

namespace korvan {

namespace {

// The -1 stands for a null subject, so describeHit can ask for unit and AF alike: a unit at index
// 2 without an AF gives 2 and -1.
int indexOf(const auto& subject)
{
    return subject ? subject->getIndex() : -1;
}

}

float BattleAnimUnitBase::calcDistanceRatio() const
{
    // Asked anew at each call, with the enemy that is current then. describeHit turns the ratio
    // into a percentage, so 0.75 becomes a rate of 75.
    return BikeDamageCalculator::calcDistanceDamageRatio(battle().getCurrentEnemy(), getComponent());
}

bool BattleAnimUnitBase::isEnemyShielded() const
{
    // Reads the enemy's buffs at the moment of the call, which may differ from hit.isShielded, the
    // state recorded with the hit.
    return battle().getCurrentEnemy()->haveBuff(EnemySkillType::SHIELD);
}

bool BattleAnimUnitBase::isEnemyLongDistance() const
{
    return battle().getCurrentEnemy()->getSrcEnemy()->getIsLongDistance();
}

Element BattleAnimUnitBase::getAttackElement() const
{
    const auto enemy = battle().getCurrentEnemy();
    // The unit takes precedence; without one the element is worked out as for an AF.
    return action->getSubjectUnit() ? action->getUnitAttackElementForDamageLabel(enemy)
                                    : action->getAfAttackElementForDamageLabel(enemy);
}

DamageLabelArgs BattleAnimUnitBase::describeHit() const
{
    // Decides two fields of the label: the flag and whether a skill name is given. Any other
    // attack has an empty name.
    const bool isSkill = skillRules::isSkillAttack(*action);
    return {
        .position = battle().isMultiplayQuest() ? hudLayer->getMultiplayDamagePoint()
                                                : enemyLayer->getEnemySpriteDefaultPosition(),
        .damage = hit.damage,
        .type = DamageLabelArgs::weakPointIf(action->isWeakPointForDamageLabel(battle().getCurrentEnemy())),
        .element = getAttackElement(),
        .isMiss = hit.isMiss,
        .isCritical = hit.isCritical,
        .rate = saturatingInt(calcDistanceRatio() * 100),
        .isSkill = isSkill,
        .skillName = isSkill ? skillRules::getSkillName(*action) : "",
        .unitIndex = indexOf(action->getSubjectUnit()),
        .afIndex = indexOf(action->getSubjectAf()),
        .isShield = hit.isShielded,
    };
}

void BattleAnimUnitBase::showHitLabel(const DamageLabelArgs& label)
{
    showDamageLabel(label);
    // The miss is read from the current hit and not from the label, so the label passed in has to
    // describe that same hit.
    if (!hit.isMiss)
        hudLayer->playCombo();
}

void BattleAnimUnitBase::playShieldEffect(Point place, float scale) const
{
    // The choice depends on the shield at this moment, so the hit must have been applied to the
    // enemy before this call for a break to show.
    const auto effect = isEnemyShielded() ? Resources::QAV::ShieldDamage : Resources::QAV::ShieldBreak;
    unitEffectLayer->playSkillEffect(place, { Resources::getPath(effect) }, scale);
}

}
