// The damage of a unit's or an artifact's hit. The quoted numbers name the steps for the battle log's viewer.
#include "game/battle/rules/BikeState.h"
#include "game/battle/rules/buffs/BikeBuff.h"
#include "game/battle/rules/buffs/BikeFieldBuff.h"
#include "game/battle/rules/enemy/BikeEnemy.h"
#include "game/battle/rules/formulas/BikeDamageCalculator.h"
#include "game/battle/rules/formulas/FormulaLog.h"
#include "game/battle/rules/formulas/partyStat.h"
#include "game/battle/rules/formulas/runRules.h"
#include "game/battle/rules/formulas/skillPower.h"
#include "game/battle/rules/party/BikeLeaderSkillComponent.h"
#include "game/battle/rules/party/BikePartsSkill.h"
#include "game/master/elements/BattleElementUtil.h"
#include "game/master/elements/ElementUtil.h"
#include "game/master/enemies/EnemyMaster.h"

namespace korvan {

namespace {

using enum Operator;
using enum SkillComponentType;
using Calculator = BikeDamageCalculator;
using Attack = BikeDamageCalculator::PartyAttack;

// calcUnitAndAfAttackDamage opens its log section under this same name, so the section and the
// three logs below stay matched only while all of them take it from here.
constexpr std::string_view FORMULA = "calcUnitAndAfAttackDamage";
constexpr FormulaLog DEFENSE{ FORMULA, "defense" };
constexpr FormulaLog CRITICAL{ FORMULA, "criticalDamageRatio" };
constexpr FormulaLog DAMAGE{ FORMULA, "damage" };

// A fixed divisor: damageByEnemyHp applies it to every multiplayer hit without asking how many
// players take part.
constexpr int PLAYERS_SHARING_HP_DAMAGE = 3;

// Flat DEF_PLUS values go on first, and then the losses of the defence debuffs are summed and
// taken off as one ratio. Debuffs of 0.8 and 0.7 lose 0.2 + 0.3, so 100 defence becomes 50, not
// the 56 that multiplying them would give.
float calcDefense(const Attack& attack)
{
    auto defense = static_cast<float>(attack.enemy->getDefense());
    DEFENSE.note(SET, attack.enemy->getDefense(), "00");

    float lowered = 0;
    for (const auto& buff : attack.enemyBuffs) {
        if (buff->is(EnemySkillType::DEF_PLUS)) {
            defense += buff->getDefPlusValue();
            DEFENSE.note(ADD, saturatingInt(buff->getDefPlusValue()), "0");
        }
        // The value is the share of defence that remains, so its distance from 1 is the loss. A
        // value above 1 makes the loss negative and raises the defence.
        if (buff->is(DEBUFF_DEFENSE))
            lowered += 1 - buff->getValue();
    }

    float ratio = 1 - lowered;
    // A raid's limit is a floor for the ratio: with a limit of 0.6, losses of 0.7 still leave 60%
    // of the defence. Without a limit the floor is 0.
    if (BikeState::getInstance()->isRaidQuest()) {
        ratio = std::max(ratio, runRules::findRaidDebuffLimit(DEBUFF_DEFENSE).value_or(0));
        DEFENSE.note(MULTIPLY, ratio, "1");
    }
    // Outside raids the losses can add up to more than 1 and turn the ratio negative. Stopping at
    // 0 keeps the later subtraction from adding to the damage.
    return std::max(defense * ratio, 0.f);
}

// Normal attacks count as level 1, and so does a hit without a unit. The unit's null test has to
// come first, because the last branch reads through it.
int levelOf(const Attack& attack)
{
    return !attack.unit || attack.skill->isNormalAttack() ? 1 : attack.unit->getUnit()->getSkillLevel();
}

// What the number means depends on the skill's type: a multiplier of the attack for ATTACK_NORMAL,
// the damage itself for ATTACK_FIX, a share of HP for ATTACK_BY_HP.
float growthOf(const Attack& attack)
{
    return powerOf(*attack.skill, levelOf(attack)).getValue();
}

// Only a unit's element counts towards damage.
Element elementOf(const Attack& attack)
{
    // The first element of the skill itself wins, and any further ones are ignored. Otherwise the
    // unit's main and sub elements are weighed against the enemy's, which needs a unit: both
    // callers of calcElementRatio have checked for one by then, and so has the field buff's step
    // in calcStrength.
    if (const auto& own = attack.skill->getSkillComponentElement(); !own.empty())
        return own.front();
    return ElementUtil::getEnemyWeakElement(
        attack.unit->getElement(), attack.unit->getSubElements(), attack.enemy->getElement());
}

// The unit must not be null. The label is the caller's step number, as the ratio is step 8 of a
// normal hit but step 21 of a fixed one.
float calcElementRatio(const Attack& attack, std::string_view label)
{
    const float ratio =
        ElementUtil::getElementRatioWithAbility(*attack.unit->getUnit(), elementOf(attack), attack.enemy->getElement());
    DAMAGE.noteFactor("getElementRatioWithAbility", label);
    return ratio;
}

// The SET and ADD notes only record the parts of the attack; the number that counts comes from
// partyStat. Whoever changes which artifacts add their attack has to keep the two in step.
float calcBuffedAttack(const Attack& attack)
{
    DAMAGE.note(SET, attack.unit->getUnit()->getAttack(), "2");
    if (attack.unit->isLeader()) {
        for (const auto& af : attack.afs)
            DAMAGE.note(ADD, af->getAf()->getAttack(), "3");
    }

    float strength = partyStat(*attack.unit, &Unit2::getAttack, attack.afs, &Artifact::getAttack);
    for (const auto& buff : attack.partyBuffs) {
        // Buffs and debuffs multiply one after another, so 1.5 and 0.8 make 1.2. This differs from
        // calcDefense, where the debuffs' losses are summed.
        if (buff->is(BUFF_ATTACK) || buff->is(EnemySkillType::DEBUFF_ATTACK)) {
            strength *= buff->getValue();
            DAMAGE.note(MULTIPLY, buff->getValue(), buff->is(BUFF_ATTACK) ? "4" : "5");
        }
    }
    return strength;
}

// Reached for ATTACK_NORMAL and ATTACK_BY_COMBO alone, since calcBaseDamage sends the other types
// elsewhere. The first multiplies by the growth value, the second by a factor that rises with the
// combo count.
float calcSkillRatio(const Attack& attack)
{
    if (attack.skill->getType() != ATTACK_BY_COMBO) {
        DAMAGE.note(MULTIPLY, growthOf(attack), "7");
        return growthOf(attack);
    }

    const float ratio = Calculator::calcAttackByComboFactor(attack.skill, levelOf(attack), attack.standing.combo);
    DAMAGE.noteFactor("calcAttackByComboFactor", "6");
    return ratio;
}

float perChainRatio()
{
    // The raid's value is in percent, so 5 means 0.05 for each chain. The test asks whether a
    // value is set, not whether it is above 0: a raid that sets 0 switches the chain bonus off
    // instead of falling back to the default.
    const auto percent = runRules::findRaidAttribute(RaidAttributeMaster::CHAIN_RATE);
    return percent ? *percent * 0.01f : Calculator::CHAIN_ATTACK_RATIO;
}

// The unit's attack times every ratio on the party's side.
float calcStrength(const Attack& attack)
{
    const auto& unit = attack.unit;
    const auto& skills = attack.components;
    const PartyStanding& now = attack.standing;

    // These ratios are worked out ahead of the attack, but their factors are noted after it, so
    // that steps 9 to 12 follow steps 2 to 8 in the log.
    const float leader = Calculator::calcLeaderSkillBuffAttackRatio(
        BikeState::getInstance()->getUnits(), unit, skills, attack.conditionPartyBuffs, attack.conditionEnemyBuffs);
    const float chain = Calculator::calcChainAttackRatio(skills, now, perChainRatio(), attack.partyBuffs);
    // The ramps go by the bare chain count, whereas calcChainAttackRatio can add the chain buffs
    // to it first.
    const float leaderByChain = Calculator::calcLeaderSkillBuffAttackRatablyChainRatio(unit, skills, now.chain);
    const float leaderByHp =
        Calculator::calcLeaderSkillBuffAttackRatablyHpRatio(unit, skills, now.maxHp, now.wholeHp());
    const float combo =
        Calculator::calcLeaderAndAfSkillBuffAttackRatablyComboRatio(unit, skills, attack.partyBuffs, now.combo);

    const float buffed = calcBuffedAttack(attack);
    const float skill = calcSkillRatio(attack);
    const float element = calcElementRatio(attack, "8");
    DAMAGE.noteFactor("calcChainAttackRatio", "9");
    DAMAGE.noteFactor("calcLeaderSkillBuffAttackRatablyComboRatio", "10");
    DAMAGE.noteFactor("calcLeaderSkillBuffAttackRatablyHpRatio", "11");
    DAMAGE.noteFactor("calcLeaderSkillBuffAttackRatio", "12");
    const float parts = Calculator::calcBikePartsSkillBuffAttackRatio(attack.skill);
    DAMAGE.noteFactor("calcBikePartsSkillBuffAttackRatio", "13");
    // The field buff is matched with the same element that set the element ratio, so a skill with
    // an element of its own ignores the unit's here too.
    const float field = Calculator::calcFieldBuffAttackRatio(elementOf(attack));
    DAMAGE.noteFactor("calcFieldBuffAttackRatio", "14");

    // Every factor is neutral at 1, and a single 0 wipes out the whole strength. Regrouping the
    // product can shift the float result by a rounding step.
    return buffed * skill * element * (chain * leaderByChain) * combo * leaderByHp * leader * parts * field;
}

// Called for critical hits only. The base ratio and its buffs are noted in the log of the critical
// ratio as steps 15 and 16, and the finished product enters the damage log once, as step 17.
float calcCriticalRatio(const Attack& attack)
{
    float ratio = CRITICAL.result(Calculator::CRITICAL_RATIO, "15");
    for (const auto& buff : attack.partyBuffs) {
        if (buff->is(BUFF_CRITICAL_DAMAGE)) {
            ratio *= buff->getValue();
            CRITICAL.note(MULTIPLY, buff->getValue(), "16");
        }
    }
    DAMAGE.note(MULTIPLY, ratio, "17");
    return ratio;
}

// The gains above 1 are summed: debuffs of 1.2 and 1.5 give 1.7, not 1.8. The raid's limit is a
// ceiling here, and without one the ratio is compared with itself and stays as it is.
float calcDamageUpRatio(const Attack& attack)
{
    float raised = 0;
    for (const auto& buff : attack.enemyBuffs) {
        if (buff->is(DEBUFF_DAMAGE_UP))
            raised += buff->getValue() - 1;
    }
    const float ratio = 1 + raised;
    return std::min(ratio, runRules::findRaidDebuffLimit(DEBUFF_DAMAGE_UP).value_or(ratio));
}

// The result may be negative when the defence is greater than the damage. It is left so here, as
// calcUnitAndAfAttackDamage raises the final number to 1.
float lessDefense(const Attack& attack, float damage, float defense)
{
    return attack.ignoresDefense ? damage : damage - defense;
}

// Defence comes off last, after the critical and damage-up ratios, so neither of them multiplies
// it. A strength of 200 with a critical ratio of 1.5, a damage-up ratio of 1.2 and a defence of
// 100 gives 360 - 100 = 260.
float damageByAttack(const Attack& attack, float defense)
{
    // calcStrength reads the unit's attack and elements, so a hit without a unit has to stop here.
    // Its 0 still ends as 1 damage.
    if (!attack.unit)
        return 0;

    float strength = calcStrength(attack);
    if (attack.isCritical)
        strength *= calcCriticalRatio(attack);
    DAMAGE.note(SUBTRACT, defense, "18");
    return lessDefense(attack, calcDamageUpRatio(attack) * strength, defense);
}

// The growth value stands in for the attack, and buffs, criticals and damage-up debuffs play no
// part. A growth of 500 with an element ratio of 1.5 and a defence of 100 gives 650; without a
// unit the element is left out, which gives 400.
float damageFixedByElement(const Attack& attack, float defense)
{
    float damage = DAMAGE.result(growthOf(attack), "20");
    if (attack.unit)
        damage *= calcElementRatio(attack, "21");
    return lessDefense(attack, damage, defense);
}

// A share of the enemy's HP, from which no defence is taken. At a growth of 0.1, an enemy with
// 3000 HP takes 300, or 100 in multiplayer.
float damageByEnemyHp(const Attack& attack)
{
    float damage = growthOf(attack) * attack.enemy->getHp();
    DAMAGE.note(SET, attack.enemy->getHp(), "22");
    DAMAGE.note(MULTIPLY, growthOf(attack), "23");
    if (attack.isMultiplayer) {
        damage /= PLAYERS_SHARING_HP_DAMAGE;
        DAMAGE.note(DIVIDE, PLAYERS_SHARING_HP_DAMAGE, "24");
    }

    const RaidResistGroupMaster* resists = runRules::findRaidResists();
    // The resistance value is the share that gets through, not the share that is cut: 0.3 leaves
    // 30% of the damage. Both the group and this kind of resistance may be absent.
    return resists && resists->haveResist(ResistType::RATE_DAMAGE_CUT) ? damage * resists->getRateDamageCutValue()
                                                                       : damage;
}

float damageByLostHp(const Attack& attack, float defense)
{
    const PartyStanding& now = attack.standing;
    DAMAGE.note(SET, now.maxHp, "25");
    DAMAGE.note(SUBTRACT, now.wholeHp(), "26");
    DAMAGE.note(MULTIPLY, growthOf(attack), "27");
    DAMAGE.note(SUBTRACT, defense, "28");
    // The cast widens the subtraction to 64 bits before it is made. With a maximum of 10000, 4000
    // HP left and a growth of 0.5, the hit is worth 3000 less the defence. At full HP nothing is
    // left but the minus of the defence.
    return lessDefense(attack, (int64_t(now.maxHp) - now.wholeHp()) * growthOf(attack), defense);
}

// The counterpart of damageByLostHp: this hit grows with the HP that the party still has, and the
// maximum doesn't matter.
float damageByPartyHp(const Attack& attack, float defense)
{
    DAMAGE.note(SET, attack.standing.wholeHp(), "29");
    DAMAGE.note(MULTIPLY, growthOf(attack), "30");
    DAMAGE.note(SUBTRACT, defense, "31");
    return lessDefense(attack, attack.standing.wholeHp() * growthOf(attack), defense);
}

float calcBaseDamage(const Attack& attack)
{
    // Worked out before the type is known, so the defence steps are noted even for ATTACK_FIX and
    // ATTACK_BY_HP, which take no defence off.
    const float defense = calcDefense(attack);
    switch (attack.skill->getType()) {
    case ATTACK_NORMAL:
    case ATTACK_BY_COMBO: return damageByAttack(attack, defense);
    // The growth value reaches the end unchanged by ratios or limits: calcDistanceDamageRatio
    // gives 1 for this type, and the caller skips limitDamage.
    case ATTACK_FIX: return DAMAGE.result(growthOf(attack), "19");
    case ATTACK_FIX2: return damageFixedByElement(attack, defense);
    case ATTACK_BY_HP: return damageByEnemyHp(attack);
    case ATTACK_BY_DAMAGE: return damageByLostHp(attack, defense);
    case ATTACK_BY_CURRENT_HP: return damageByPartyHp(attack, defense);
    default: return 0;
    }
}

// Two caps apply in turn, the enemy's buff and the raid's attribute, so the lower one decides.
// Only the first DAMAGE_LIMIT buff in the list is read, even if a later one is stricter.
float limitDamage(const Attack& attack, float damage)
{
    const auto limit = std::ranges::find(attack.enemyBuffs, EnemySkillType::DAMAGE_LIMIT, &BikeBuff::getEnemySkillType);
    if (limit != attack.enemyBuffs.end()) {
        const bool isRate = (*limit)->getValueType() == SkillValueType::RATE;
        // A RATE limit is a share of the enemy's maximum HP, not of what is left: 0.1 of 5000 caps
        // the hit at 500. Any other value type is taken as the cap itself.
        const float most = isRate ? attack.enemy->getMaxHp() * (*limit)->getValue() : (*limit)->getValue();
        DAMAGE.note(AT_MOST, most, isRate ? "33" : "34");
        damage = std::min(damage, most);
    }
    return std::min(damage, runRules::findRaidAttribute(RaidAttributeMaster::DAMAGE_LIMIT).value_or(damage));
}

// Between the two distances the ratio runs in a line from near to far. With distances 10 and 30
// and ratios 1 and 0.5, a distance of 20 gives 1 - 0.5 * 10 / 20 = 0.75.
float ratioAtDistance(const EnemyMaster& enemy, float distance)
{
    const rows::Enemy row = enemy.getFbsEnemyMaster();
    if (distance >= row.far_ratio_distance())
        return row.far_damage_ratio();
    // Closer than the minimum the ratio is 1, not the near ratio, so it jumps at that distance
    // unless the two are equal.
    if (distance < row.min_distance())
        return 1;

    const float span = row.far_ratio_distance() - row.min_distance(); // above 0, as the distance lies within it
    return row.near_damage_ratio()
        + (row.far_damage_ratio() - row.near_damage_ratio()) * (distance - row.min_distance()) / span;
}

}

// The base damage goes through the distance ratio and then the limits, so the caps hold for the
// finished number: 1000 at a ratio of 0.5 under a limit of 300 deals 300. The lowest result is 1,
// even for a type that calcBaseDamage doesn't know.
int BikeDamageCalculator::calcUnitAndAfAttackDamage(const PartyAttack& attack)
{
    BikeLoggerManager* log = BikeLoggerManager::getInstance();
    // The section must be open before calcBaseDamage runs, as the steps are noted along the way.
    // It is closed under the same condition below, and the two have to stay paired.
    if (log->isEnable())
        log->startBDCH(std::string(FORMULA));

    float damage = calcBaseDamage(attack);
    damage *= calcDistanceDamageRatio(attack.enemy, attack.skill);
    DAMAGE.noteFactor("calcDistanceDamageRatio", "32");
    if (attack.skill->getType() != ATTACK_FIX)
        damage = limitDamage(attack, damage);
    DAMAGE.note(AT_LEAST, 1.f, "35");

    if (log->isEnable())
        log->pushBikeLogData(BikeLogTag::UNIT_ATTACK, log->endBDCH());
    return std::max(saturatingInt(damage), 1);
}

// Each chain adds the same amount to 1: at 0.05 for each, a chain of 10 gives (5 * 10 + 100) / 100
// = 1.5.
float BikeDamageCalculator::calcChainAttackRatio(
    const Components& components, const PartyStanding& standing, float perChainRatio, const BikeBuffs& partyBuffs)
{
    // A leader skill can stop the chain's bonus just before the count at which it sets in.
    std::optional<float> stop;
    for (const auto& component : components) {
        const auto& row = *component->getMaster();
        // Several triggered NO_CHAIN skills may apply, and the one with the lowest count wins.
        if (row.getTriggerType() == LeaderSkillTriggerType::NO_CHAIN && component->isTriggered(standing))
            stop = std::min(row.getTriggerMin(), stop.value_or(row.getTriggerMin()));
    }
    // The bonus is frozen here, and neither the current chain nor its buffs count any more. A stop
    // at 20 with 0.05 for each chain gives 0.05 * 19 + 1 = 1.95. Stops below 1 aren't reduced, so
    // a stop at 0 gives exactly 1 and not less.
    if (stop)
        return FormulaLog{ __func__ }.result(perChainRatio * (*stop >= 1 ? *stop - 1 : *stop) + 1);

    int chain = standing.chain;
    for (const auto& buff : partyBuffs) {
        // The buff's value is a number of chains added to the count, not a ratio.
        if (buff->is(BUFF_CHAIN_UP_ATTACK_AND_BIKE_SPEED))
            chain = saturatingInt(chain + buff->getValue());
    }
    return FormulaLog{ __func__ }.result((perChainRatio * 100 * chain + 100) / 100, "1");
}

// The parts' percentages are summed before they become a ratio, so 10 and 15 give 1.25. Fixed
// damage is left alone.
float BikeDamageCalculator::calcBikePartsSkillBuffAttackRatio(const Skill& skill)
{
    if (skill->getType() == ATTACK_FIX)
        return 1;

    float percent = 0;
    for (const auto& part : runRules::getActivePartsSkills(BikePartsSkillType::BUFF_ATTACK))
        percent += part->getBikePartsSkillMaster()->getValue();
    return FormulaLog{ __func__ }.result(percent / 100 + 1);
}

// Serves both sides: a unit's hit passes the element of its attack, and an enemy's blow passes the
// enemy's own. Without an element field, or with one for another element, the ratio is 1.
float BikeDamageCalculator::calcFieldBuffAttackRatio(Element element)
{
    const auto& field = BikeState::getInstance()->getFieldBuff();
    if (!field || field->getFieldType() != FieldBuffType::ELEMENT)
        return 1;
    return FormulaLog{ __func__ }.result(field->getTargetElement() == element ? field->getValue() : 1);
}

// The combo count times the growth value, plus the first sub value where there is one. A combo of
// 30 at 0.1 with a sub value of 2 gives 5. Without a sub value a combo of 0 makes the factor 0 and
// with it the unit's whole strength.
float BikeDamageCalculator::calcAttackByComboFactor(const Skill& skill, int level, int combo)
{
    const FormulaLog log{ __func__ };
    const SkillPowerGrowthRow& power = powerOf(*skill, level);
    const float factor = log.result(static_cast<float>(combo)) * power.getValue();
    log.note(MULTIPLY, power.getValue(), "1");
    if (power.getSubValueList().empty())
        return factor;

    log.note(ADD, power.getSubValueList().front(), "2");
    return factor + power.getSubValueList().front();
}

// Distance matters only for enemies marked as long-distance, and not for fixed damage. In all
// other cases the ratio is 1.
float BikeDamageCalculator::calcDistanceDamageRatio(const Enemy& enemy, const Skill& skill)
{
    const EnemyMaster& master = *enemy->getSrcEnemy();
    const bool distanceCounts = skill->getType() != ATTACK_FIX && master.getIsLongDistance();
    return FormulaLog{ __func__ }.result(distanceCounts ? ratioAtDistance(master, enemy->getDistance()) : 1);
}

// The artifact has no influence, so its parameter is unnamed. A missing unit counts as level 1.
// With a growth of 0.2, RISK_DAMAGE_BY_SUBJECT_HP costs 1000 of the 5000 HP passed in; types other
// than the two listed cost nothing.
int BikeDamageCalculator::calcRiskAttackSelfDamage(const Unit& unit, const Af&, const Skill& skill, int hp)
{
    const float growth = powerOf(*skill, unit ? unit->getUnit()->getSkillLevel() : 1).getValue();
    switch (skill->getType()) {
    case RISK_DAMAGE_FIX: return saturatingInt(growth);
    case RISK_DAMAGE_BY_SUBJECT_HP: return saturatingInt(hp * growth);
    default: return 0;
    }
}

}
