// The damage that an enemy's attack does to the party.
#include "game/battle/rules/BikeState.h"
#include "game/battle/rules/buffs/BikeBuff.h"
#include "game/battle/rules/buffs/buffLists.h"
#include "game/battle/rules/enemy/BikeEnemy.h"
#include "game/battle/rules/formulas/BikeDamageCalculator.h"
#include "game/battle/rules/formulas/runRules.h"
#include "game/battle/rules/party/BikePartsSkill.h"
#include "game/battle/rules/party/BikeUnit.h"
#include "game/battle/rules/state/battleLog.h"
#include "game/master/enemies/EnemySkillMaster.h"
#include "game/master/owned/Unit2.h"

namespace korvan {

namespace {

using enum EnemySkillType;
using Calculator = BikeDamageCalculator;
using Attack = BikeDamageCalculator::EnemyAttack;

// Debuffs add up their losses, and buffs their whole values: two buffs of 1.3 make 2.6.
float calcBuffedAttack(const Attack& attack)
{
    float lowered = 0;
    for (const auto& debuff : attack.attackDownDebuffs)
        lowered += 1 - debuff->getValue();
    float ratio = 1 - lowered;
    // The raid's limit is a floor: with 0.5, debuffs of 0.7 and 0.6 leave half of the attack
    // instead of 0.3. Without a limit the floor is 0.
    if (BikeState::getInstance()->isRaidQuest())
        ratio = std::max(ratio, runRules::findRaidDebuffLimit(SkillComponentType::DEBUFF_DECLINE).value_or(0));

    float raised = 0;
    for (const auto& buff : attack.attackUpBuffs)
        raised += buff->getValue();
    // The first bound catches losses of more than 1 outside raids. The second makes an empty buff
    // list neutral, and it also keeps buffs that add up to less than 1 from lowering the attack.
    return std::max(attack.enemy->getAttack() * ratio, 0.f) * std::max(raised, 1.f);
}

// The share of a blow that gets past each of the party's defences.
struct Cuts {
    // All the work is done on construction and only the ratios are kept. Cuts and increases
    // multiply, so 0.8 and 1.5 make 1.2. calcDamage builds this only in the cases that use it, and
    // penetrating attacks skip it altogether.
    explicit Cuts(const Attack& attack)
        : effects(multiplyValues(attack.damageCutBuffs) * multiplyValues(attack.damageUpDebuffs)
              * Calculator::calcFieldBuffAttackRatio(attack.enemy->getElement()))
        , leader(Calculator::calcLeaderSkillBuffDamageCutRatio(attack.enemy, attack.components, attack.standing))
        , abilities(Calculator::calcAbilityBuffDamageCutRatio(attack.enemy, attack.units))
        , parts(Calculator::calcBikePartsSkillBuffDamageCutRatio(attack.enemy))
    {
    }

    // Counterattacks use this one, so the cuts of bike parts don't weaken them.
    float applyWithoutParts(float blow) const { return effects * blow * leader * abilities; }
    float apply(float blow) const { return applyWithoutParts(blow) * parts; }

    float effects, leader, abilities, parts;
};

// A REAL_NUMBER is the blow itself, whatever the enemy's attack. A RATE is a share of the attack
// after buffs and debuffs.
float calcCounterBlow(const Attack& attack, float strength)
{
    switch (attack.counterValueType) {
    case SkillValueType::REAL_NUMBER: return attack.counterValue;
    case SkillValueType::RATE: return strength * attack.counterValue;
    default: return 0;
    }
}

float calcDamage(const Attack& attack)
{
    const float strength = calcBuffedAttack(attack);
    const float value = attack.skill ? attack.skill->getValue() : 0;
    const float critical = attack.isCritical ? Calculator::CRITICAL_RATIO : 1;
    const int hp = attack.standing.wholeHp();
    const int maxHp = attack.standing.maxHp;

    // A blow that goes by the party's HP still weakens and grows with the enemy's attack.
    const float change = attack.enemy->getAttack() == 0 ? 0 : strength / attack.enemy->getAttack();

    // Without a skill the type is UNKNOWN, which leads to the default case, where only a
    // counterattack does damage. The penetrating types return before any cut or critical ratio,
    // and the two types that go by HP take the cuts but no critical ratio. An attack of 200 buffed
    // to 300 scales those two by 1.5.
    switch (attack.skill ? attack.skill->getType() : UNKNOWN) {
    case ATTACK_PENETRATION_NORMAL: return strength * value;
    case ATTACK_PENETRATION_FIX: return value;
    case ATTACK_PENETRATION_BY_HP: return hp * value;
    case ATTACK_PENETRATION_BY_MAX_HP: return maxHp * value;
    case ATTACK_NORMAL: return critical * Cuts(attack).apply(strength) * value;
    case ATTACK_BY_HP: return change * Cuts(attack).apply(hp * value);
    case ATTACK_BY_MAX_HP: return change * Cuts(attack).apply(maxHp * value);
    default:
        return attack.isCounterAttack ? critical * Cuts(attack).applyWithoutParts(calcCounterBlow(attack, strength))
                                      : 0;
    }
}

}

// Unlike a unit's hit, an enemy's blow has no minimum of 1 and may come out as 0.
int BikeDamageCalculator::calcEnemyAttackDamage(const EnemyAttack& attack)
{
    const int damage = saturatingInt(calcDamage(attack));
    battleLog::write(BikeLogTag::ENEMY_ATTACK, damage);
    return damage;
}

// Every unit's ability counts, not only the leader's, and the values multiply.
float BikeDamageCalculator::calcAbilityBuffDamageCutRatio(const Enemy& enemy, const BikeUnits& units)
{
    float ratio = 1;
    for (const auto& unit : units)
        ratio *= unit->getUnit()->getAbilityValue(AbilityFunctionType::ELEMENT_DAMAGE_CUT, enemy->getElement());
    return ratio;
}

float BikeDamageCalculator::calcBikePartsSkillBuffDamageCutRatio(const Enemy& enemy)
{
    float ratio = 1;
    // Percentages multiply here, where calcBikePartsSkillBuffAttackRatio adds them: cuts of 20 and
    // 10 leave 0.8 * 0.9 = 0.72 of the blow.
    for (const auto& part : runRules::getActivePartsSkills(BikePartsSkillType::BUFF_DAMAGE_CUT)) {
        if (part->targets(enemy))
            ratio *= (100 - part->getBikePartsSkillMaster()->getValue()) / 100;
    }
    return ratio;
}

}
