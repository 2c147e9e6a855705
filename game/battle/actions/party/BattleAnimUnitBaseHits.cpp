// The pieces of a hit on the enemy, from which each kind of attack puts its own together.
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
#include "game/battle/rules/party/SoulGaugeController.h"
#include "game/battle/rules/state/SentReports.h"
#include "game/master/enemies/EnemyMaster.h"
#include "game/master/skills/SkillMaster.h"

namespace korvan {

namespace {

int indexOf(const auto& subject)
{
    return subject ? subject->getIndex() : -1;
}

}

int BattleAnimUnitBase::calcDamage()
{
    const int amount = battle().calcUnitAndAfAttackDamageAndUpdate(action->getSubjectUnit(), action->getSubjectAf(),
        battle().getCurrentEnemy(), getComponent(), action->getChainCount(), isMiss, isCritical);
    isCritical = isCritical && BikeState::isAvailableCriticalSkill(getComponent()->getType());
    return amount;
}

float BattleAnimUnitBase::calcDistanceRatio() const
{
    return BikeDamageCalculator::calcDistanceDamageRatio(battle().getCurrentEnemy(), getComponent());
}

bool BattleAnimUnitBase::isSkillAttack() const
{
    return action->getActionType() == BattleActionType::UNIT_SKILL_ATTACK
        || action->getActionType() == BattleActionType::AF_SKILL;
}

bool BattleAnimUnitBase::isEnemyShielded() const
{
    return battle().getCurrentEnemy()->haveBuff(EnemySkillType::SHIELD);
}

bool BattleAnimUnitBase::isEnemyLongDistance() const
{
    return battle().getCurrentEnemy()->getSrcEnemy()->getIsLongDistance();
}

Element BattleAnimUnitBase::getAttackElement() const
{
    const auto enemy = battle().getCurrentEnemy();
    return action->getSubjectUnit() ? action->getUnitAttackElementForDamageLabel(enemy)
                                    : action->getAfAttackElementForDamageLabel(enemy);
}

DamageLabelArgs BattleAnimUnitBase::describeHit() const
{
    return {
        .position = battle().isMultiplayQuest() ? hudLayer->getMultiplayDamagePoint()
                                                : enemyLayer->getEnemySpriteDefaultPosition(),
        .damage = damage,
        .type = DamageLabelArgs::weakPointIf(action->isWeakPointForDamageLabel(battle().getCurrentEnemy())),
        .element = getAttackElement(),
        .isMiss = isMiss,
        .isBlock = isBlock,
        .isCritical = isCritical,
        .rate = saturatingInt(calcDistanceRatio() * 100),
        .isSkill = isSkillAttack(),
        .skillName = isSkillAttack() ? skillRules::getSkillName(*action) : "",
        .unitIndex = indexOf(action->getSubjectUnit()),
        .afIndex = indexOf(action->getSubjectAf()),
        .isShield = isShield,
    };
}

void BattleAnimUnitBase::recordDamage(int amount) const
{
    battle().setBeforeEnemyDamage(static_cast<float>(amount));
    battle().setMaxDamage(std::max(battle().getMaxDamage(), amount));
}

void BattleAnimUnitBase::countHit() const
{
    if (isMiss)
        return;

    hudLayer->playCombo();
    if (isSkillAttack())
        soulGaugeController->addCountByPlayerSkillDamage(isCritical);
    else
        soulGaugeController->addCountByNormalAttack(isCritical);
}

void BattleAnimUnitBase::dealDamage(int amount) const
{
    if (!isShield)
        battle().dealsDamageToEnemy(amount, false, 0);
    battle().addTotalDamage(amount);
}

void BattleAnimUnitBase::reportDamage(int amount) const
{
    if (!battle().isSharedRun())
        return;

    const bool isNormalAttack = action->getSubjectUnit() && getComponent()->isNormalAttack();
    battle().reportDamageToRoom({
        .damage = amount,
        .isWeakPoint = action->isWeakPointForDamageLabel(battle().getCurrentEnemy()),
        .baloonUnitIndex = indexOf(action->getSubjectUnit()),
        .baloonAfIndex = indexOf(action->getSubjectAf()),
        .skillId = isNormalAttack ? "" : action->getSkill()->getID(),
    });
}

void BattleAnimUnitBase::playShieldEffect(Point place, float scale) const
{
    const auto effect = isEnemyShielded() ? Resources::QAV::ShieldDamage : Resources::QAV::ShieldBreak;
    unitEffectLayer->playSkillEffect(place, { Resources::getPath(effect) }, scale);
}

}
