// What the party's leader skills make of its HP, its attacks, its heals and the blows that it takes.
#include "game/battle/rules/BikeState.h"
#include "game/battle/rules/buffs/BikeBuff.h"
#include "game/battle/rules/formulas/BikeDamageCalculator.h"
#include "game/battle/rules/formulas/FormulaLog.h"
#include "game/battle/rules/formulas/partyStat.h"
#include "game/battle/rules/party/BikeLeaderSkillComponent.h"

#include <algorithm>
#include <cmath>

namespace korvan {

namespace {

using Components = BikeLeaderSkillComponents;

// The product of the values of the components that have the type and pass the test.
template <class Test>
float multiplyValues(const Components& components, LeaderSkillType type, Test counts)
{
    // Starting at 1 makes a party without a matching component neutral.
    float product = 1;
    for (const auto& component : components) {
        if (component->getType() == type && counts(*component))
            product *= component->getMaster()->getValue();
    }
    return product;
}

// The size test protects the callers, which index the sub values without checking again:
// multiplyRamps needs two and the combo formula four.
bool isRatable(const LeaderSkillComponentMaster& row, LeaderSkillTriggerType trigger, size_t neededSubValues)
{
    return row.getType() == LeaderSkillType::BUFF_ATTACK_RATABLY && row.getTriggerType() == trigger
        && row.getSubValueList().size() >= neededSubValues;
}

// A ratio that runs in a line from `first` at `low` to `last` at `high`.
struct Ramp {
    // multiplyRamps fills these by position, so their order must not change.
    float low, high, first, last;

    // Guards the division in at(), so both ratio functions ask this before they call it.
    bool hasNoWidth() const { return std::abs(high - low) < 0.01; }
    bool isLevel() const { return std::abs(first - last) < 0.01; }
    float at(float x) const
    {
        // Only the stronger end is capped here; the weaker one is left to the callers. From 1 at
        // 10 to 3 at 50, a value of 30 gives 2 and one of 80 stays at 3, but 0 would give 0.5.
        return std::min(first + (x - low) * (last - first) / (high - low), std::max(first, last));
    }
};

// Nothing applies beyond the ramp's weaker end.
float ratioByChain(const Ramp& ramp, float chain)
{
    if (ramp.hasNoWidth())
        return ramp.first;
    // With equal ends there is no weaker one, so the ratio holds only between the two bounds, both
    // included.
    if (ramp.isLevel())
        return ramp.low <= chain && chain <= ramp.high ? ramp.first : 1;

    // A rising ramp sets in at its low bound and keeps its last ratio above the high one. A
    // falling ramp keeps its first ratio below the low bound and drops to 1 above the high one.
    const bool applies = ramp.first < ramp.last ? chain >= ramp.low : chain <= ramp.high;
    return applies ? ramp.at(chain) : 1;
}

// Both ends hold beyond the ramp.
float ratioByHp(const Ramp& ramp, float percent)
{
    // Without a width the ramp is a step at its low bound: the last ratio from there on, the first
    // below it. If both ratios are equal too, it becomes a plain threshold, with 1 below it.
    if (ramp.hasNoWidth())
        return percent >= ramp.low ? ramp.last : ramp.isLevel() ? 1 : ramp.first;
    // at() doesn't hold the weaker end, so each direction handles its own: below the low bound
    // when rising, above the high bound otherwise.
    if (ramp.first < ramp.last)
        return percent < ramp.low ? ramp.first : ramp.at(percent);
    return percent > ramp.high ? ramp.last : ramp.at(percent);
}

// The caller picks how the ramp behaves at its ends by passing ratioByChain or ratioByHp.
// Components that lack the two end ratios or don't target the unit are skipped.
float multiplyRamps(const std::shared_ptr<BikeUnit>& unit, const Components& components, LeaderSkillTriggerType trigger,
    float (*ratioOf)(const Ramp&, float), float measured)
{
    float product = 1;
    for (const auto& component : components) {
        const auto& row = *component->getMaster();
        if (!isRatable(row, trigger, 2) || !component->targets(unit))
            continue;
        const auto& ends = row.getSubValueList();
        product *= ratioOf({ row.getTriggerMin(), row.getTriggerMax(), ends[0], ends[1] }, measured);
    }
    return product;
}

// The percent that each combo adds, as the party's first combo buff changes it.
float adjustPerCombo(float percent, const BikeBuffs& partyBuffs)
{
    // The first of the three kinds in the list decides, and later ones are ignored. For 2 percent
    // and a buff of 3, the results are 5 for a value, 6 for a ratio and 3 for a lock, which
    // discards the original percent.
    for (const auto& buff : partyBuffs) {
        switch (buff->getUnitSkillComponentType()) {
        case SkillComponentType::BUFF_COMBO_VALUE: return buff->getValue() + percent;
        case SkillComponentType::BUFF_COMBO_RATIO: return buff->getValue() * percent;
        case SkillComponentType::BUFF_COMBO_LOCK: return buff->getValue();
        default: break;
        }
    }
    return percent;
}

}

// Ratios apply to each unit that a skill targets, while fixed HP is added once for the party and
// isn't multiplied. Units of 1000 and 2000, a ratio of 1.2 on the second and 500 fixed give 1000 +
// 2400 + 500 = 3900. The result is at least 1.
int BikeDamageCalculator::calcMaxHp(const BikeUnits& units, const BikeAfs& afs, const Components& components)
{
    float fixed = 0;
    for (const auto& component : components) {
        if (component->getType() == LeaderSkillType::BUFF_MAX_HP_FIX)
            fixed += component->getMaster()->getValue();
    }

    float total = 0;
    for (const auto& unit : units) {
        const float ratio = multiplyValues(
            components, LeaderSkillType::BUFF_MAX_HP, [&](const auto& component) { return component.targets(unit); });
        total += ratio * partyStat(*unit, &Unit2::getMaxHp, afs, &Artifact::getMaxHp);
    }
    return std::max(saturatingInt(fixed + total), 1);
}

// A REAL_NUMBER is the amount itself, and other value types are a share of the maximum. Of 1000
// HP, 0.3 gives 300, while a flat 2000 is held at 999, one below the maximum. Other kinds of buff
// give 0.
int BikeDamageCalculator::calcLimitedMaxHpAmount(int maxHp, const std::shared_ptr<BikeBuff>& buff)
{
    float amount = 0;
    if (buff->is(EnemySkillType::MAX_HP_LIMIT))
        amount = buff->getValueType() == SkillValueType::REAL_NUMBER ? buff->getValue() : maxHp * buff->getValue();
    return std::min(maxHp - 1, saturatingInt(amount));
}

float BikeDamageCalculator::calcLeaderSkillBuffAttackRatio(const BikeUnits& units, const Unit& unit,
    const Components& components, const BikeBuffs& partyBuffs, const BikeBuffs& enemyBuffs)
{
    auto holds = [&](const auto& condition) {
        return BikeState::getInstance()->canExecLeaderSkillByLeaderSkillCondition(
            condition, units, partyBuffs, enemyBuffs);
    };
    auto applies = [&](const BikeLeaderSkillComponent& component) {
        const auto& conditions = component.getMaster()->getLeaderSkillConditionMasterList();
        const bool mustHold = component.getMaster()->getLeaderSkillConditionOffType() == SkillConditionOffType::ON;
        // With ON, every condition has to hold; with another setting the skill applies as soon as
        // one fails. The test for an empty list can't be dropped: all_of is true for an empty
        // list, which would switch off skills of the second kind that have no conditions.
        return component.targets(unit) && (conditions.empty() || std::ranges::all_of(conditions, holds) == mustHold);
    };
    return FormulaLog{ __func__ }.result(multiplyValues(components, LeaderSkillType::BUFF_ATTACK, applies));
}

float BikeDamageCalculator::calcLeaderSkillBuffAttackRatablyChainRatio(
    const Unit& unit, const Components& components, int chain)
{
    return multiplyRamps(unit, components, LeaderSkillTriggerType::CHAIN, ratioByChain, static_cast<float>(chain));
}

float BikeDamageCalculator::calcLeaderSkillBuffAttackRatablyHpRatio(
    const Unit& unit, const Components& components, int maxHp, int hp)
{
    // HP above the maximum counts as 100 percent, so healing past it doesn't move along the ramp.
    // The lower bound of 1 avoids a division by zero.
    const float percent = static_cast<float>(std::min(hp, maxHp)) / std::max(maxHp, 1) * 100;
    return FormulaLog{ __func__ }.result(
        multiplyRamps(unit, components, LeaderSkillTriggerType::HP, ratioByHp, percent));
}

// The bonus is a percentage of the base ratio. With a base of 1.5, 2 percent for each combo and a
// cap of 50, a combo of 20 gives 1.5 + 1.5 * 40 / 100 = 2.1, and a combo of 40 is capped and gives
// 2.25.
float BikeDamageCalculator::calcLeaderAndAfSkillBuffAttackRatablyComboRatio(
    const Unit& unit, const Components& components, const BikeBuffs& partyBuffs, int combo)
{
    float base = 1;
    float bonus = 0;
    float mostBonus = 0;
    auto addSource = [&](float perCombo, float most) {
        // Bonuses add up over all sources, but the caps don't: the largest single cap holds for
        // the sum. The combo buff changes each source separately, so a locked value counts once
        // for each.
        bonus += combo * adjustPerCombo(perCombo, partyBuffs);
        mostBonus = std::max(mostBonus, most);
    };

    // Only the base ratio goes by the skill's targets: the bonus is everybody's.
    for (const auto& component : components) {
        if (!isRatable(*component->getMaster(), LeaderSkillTriggerType::COMBO, 4))
            continue;
        const auto& numbers = component->getMaster()->getSubValueList();
        if (component->targets(unit))
            base *= numbers[0];
        addSource(numbers[1], numbers[3]);
    }
    for (const auto& buff : partyBuffs) {
        // A buff has no base ratio, so its numbers start with the percent for each combo and the
        // cap is the third, where a leader skill has it fourth.
        if (const auto& numbers = buff->getSubValueList();
            buff->is(SkillComponentType::BUFF_COMBO_START) && numbers.size() >= 3)
            addSource(numbers[0], numbers[2]);
    }
    return FormulaLog{ __func__ }.result(base + base * std::min(bonus, mostBonus) / 100);
}

// Both the target and the trigger must match. The sphere and skill heals call this for each unit
// they count, so units of one party can have different ratios.
float BikeDamageCalculator::calcLeaderSkillBuffHealRatio(
    const Unit& unit, const Components& components, const PartyStanding& standing)
{
    return multiplyValues(components, LeaderSkillType::BUFF_HEAL,
        [&](const auto& component) { return component.targets(unit) && component.isTriggered(standing); });
}

// Here the target is the attacking enemy, not a unit, so one ratio holds for the party's whole
// blow.
float BikeDamageCalculator::calcLeaderSkillBuffDamageCutRatio(
    const Enemy& enemy, const Components& components, const PartyStanding& standing)
{
    return multiplyValues(components, LeaderSkillType::BUFF_DAMAGE_CUT,
        [&](const auto& component) { return component.targets(enemy) && component.isTriggered(standing); });
}

}
