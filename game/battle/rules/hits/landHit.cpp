/*
 * Brings the party's damage to the enemy and lets its consequences follow in a set order. An
 * attack is calculated first, because that step also corrects the critical flag which the soul
 * gauge reads; then come the records, the gauge, the enemy's HP, the total, the counter attack and
 * the report. Debuff damage takes a shorter way that skips the gauge, the highest damage and the
 * counter attack.
 */
#include "game/battle/rules/hits/landHit.h"

#include "game/base/saturatingInt.h"
#include "game/battle/rules/actions/BikeBattleAction.h"
#include "game/battle/rules/battle.h"
#include "game/battle/rules/buffs/BikeBuff.h"
#include "game/battle/rules/enemy/BikeEnemy.h"
#include "game/battle/rules/hits/skillRules.h"
#include "game/battle/rules/party/BikeAf.h"
#include "game/battle/rules/party/BikeUnit.h"
#include "game/battle/rules/party/SoulGaugeController.h"
#include "game/battle/rules/state/SentReports.h"
#include "game/master/skills/SkillMaster.h"
#include "game/master/skills/growth/SkillPowerGrowthMaster.h"

namespace korvan {

namespace {

int calcDamage(const BikeBattleAction& action, Hit& hit)
{
    const auto component = action.getSubjectSkillComponentMaster();
    const int damage = battle().calcUnitAndAfAttackDamageAndUpdate(action.getSubjectUnit(), action.getSubjectAf(),
        battle().getCurrentEnemy(), component, action.getChainCount(), hit.isMiss, hit.isCritical);
    // Cleared after the calculation, which still gets the flag as it was drawn. From here on, a
    // skill type that can't be critical counts as an ordinary hit.
    hit.isCritical = hit.isCritical && BikeState::isAvailableCriticalSkill(component->getType());
    return damage;
}

void fillSoulGauge(const Hit& hit, bool isSkill, const SoulGaugeController& soulGauge)
{
    if (hit.isMiss)
        return;
    if (isSkill)
        soulGauge.addCountByPlayerSkillDamage(hit.isCritical);
    else
        soulGauge.addCountByNormalAttack(hit.isCritical);
}

// -1 stands for a subject that the action doesn't have.
int indexOf(const auto& subject)
{
    return subject ? subject->getIndex() : -1;
}

}

bool isTripled(const BikeBattleAction& action)
{
    const auto triple = battle().getBuff(SkillComponentType::BUFF_TRIPLEATTACK);
    return triple && action.getActionType() == BattleActionType::UNIT_NORMAL_ATTACK
        && BikeState::enableBuff(action.getSubjectUnit(), triple);
}

int countBarrage(const BikeBattleAction& action)
{
    const auto& subValues = skillRules::getPower(action).getSubValueList();
    // The first sub value is the count, and at least one hit is made: 5 gives 5, while 0 or an
    // empty list gives 1.
    return subValues.empty() ? 1 : std::max(saturatingInt(subValues.front()), 1);
}

void landHit(const BikeBattleAction& action, Hit& hit, const HitKind& kind, const SoulGaugeController& soulGauge)
{
    BikeState& run = battle();
    const bool isSkill = skillRules::isSkillAttack(action);
    hit.damage = calcDamage(action, hit);
    if (kind.isRecorded) {
        run.setBeforeEnemyDamage(static_cast<float>(hit.damage));
        run.setMaxDamage(std::max(run.getMaxDamage(), hit.damage));
    }
    fillSoulGauge(hit, isSkill, soulGauge);
    // An action that isn't a skill must have a unit here, as it is dereferenced unchecked.
    if (!isSkill)
        skillRules::useSkillLock(*action.getSubjectUnit());

    // A shielded hit spares the HP, yet still counts towards the total damage below.
    if (!hit.isShielded)
        run.dealsDamageToEnemy(hit.damage, false, 0);
    run.addTotalDamage(hit.damage);
    if (kind.isCountered)
        skillRules::drawCounterAttack(run.getCurrentEnemy());
    if (kind.isReported)
        reportHits(action, hit.damage);
}

void reportHits(const BikeBattleAction& action, int totalDamage)
{
    if (!battle().isSharedRun())
        return;

    // Whatever isn't a unit's normal attack must have a skill, because its ID is read for the
    // report.
    const bool isNormalAttack = action.getSubjectUnit() && action.getSubjectSkillComponentMaster()->isNormalAttack();
    battle().reportDamageToRoom({
        .damage = totalDamage,
        .isWeakPoint = action.isWeakPointForDamageLabel(battle().getCurrentEnemy()),
        .baloonUnitIndex = indexOf(action.getSubjectUnit()),
        .baloonAfIndex = indexOf(action.getSubjectAf()),
        .skillId = isNormalAttack ? "" : action.getSkill()->getID(),
    });
}

void landDebuffDamage(int damage)
{
    battle().dealsDamageToEnemy(damage, false, 0);
    battle().addTotalDamage(damage);
    battle().reportDamageToRoom({ .damageType = DamageType::DEBUFF, .damage = damage });
}

void landLightning(const BikeBattleAction& shock)
{
    // The damage is read and dealt before the debuffs wear down. However many lightning debuffs
    // there are, it lands once, and then each is used once.
    landDebuffDamage(shock.getLightningDamage());
    for (const auto& buff : battle().getCurrentEnemy()->getBuffs()) {
        if (buff->is(SkillComponentType::DEBUFF_LIGHTNING))
            buff->use();
    }
}

}
