// Whether a skill, or one of its effects, may run now. Nothing here changes anything.
#include "game/battle/rules/BikeState.h"
#include "game/battle/rules/buffs/BikeSkillLockBuff.h"
#include "game/battle/rules/buffs/buffLists.h"
#include "game/battle/rules/enemy/BikeEnemy.h"
#include "game/battle/rules/formulas/measures.h"
#include "game/battle/rules/formulas/skillPower.h"
#include "game/battle/rules/party/BikeUnit.h"
#include "game/master/enemies/EnemySkillMaster.h"
#include "game/master/skills/SkillMaster.h"
#include "game/master/skills/conditions/LeaderSkillConditionMaster.h"

#include <algorithm>
#include <cfloat>
#include <cmath>

namespace korvan {

namespace {

using enum SkillComponentType;
using Words = SkillConditionWords;

// What a condition looks at where its caller has a say.
struct Scope {
    // Held by reference, so a scope must not outlive the call that it is built for. These units
    // serve the count of elements alone; the other team measures read the party from the shared
    // state.
    const BikeUnits& unitsWithElements;
    const BikeBuffs& partyBuffs;
    const BikeBuffs& enemyBuffs;
};

// None for a condition that has no number to compare, which then fails.
template <class Row>
std::optional<float> measure(const Row& row, SkillConditionType type, const Scope& scope)
{
    const BikeState& state = *BikeState::getInstance();
    switch (type) {
    case SkillConditionType::CURRENT_HP: {
        const auto valueType = Words::convertToSkillConditionValueType(row.getValueType());
        const auto target = Words::convertToSkillConditionTargetType(row.getTargetType());
        // A target that can't be read gives no number, so the condition isn't met. Without this
        // test it would be taken for the enemy below.
        if (target == SkillConditionTargetType::UNKNOWN)
            return std::nullopt;
        return target == SkillConditionTargetType::SELF ? measures::partyHp(valueType) : measures::enemyHp(valueType);
    }
    case SkillConditionType::CHAIN: return state.getChain();
    case SkillConditionType::COMBO: return state.getCombo();
    case SkillConditionType::CURRENT_TIME: return state.getTotalPlayTime();
    case SkillConditionType::NUM_OF_UNITS: return state.getUnits().size();
    case SkillConditionType::TEAM_COST: return measures::cost(state.getUnits());
    case SkillConditionType::TEAM_ELEMENT_NUM: return measures::elementKinds(scope.unitsWithElements);
    case SkillConditionType::TEAM_RACE_NUM: return measures::raceKinds(state.getUnits());
    case SkillConditionType::TEAM_TARGET_ELEMENT_NUM:
        return measures::matches(state.getUnits(), row.getTargetElementList());
    case SkillConditionType::TEAM_TARGET_RACE_NUM:
        return measures::matches(state.getUnits(), row.getTargetRaceMasterIdList());
    default: return std::nullopt;
    }
}

template <class Row>
bool isMet(const Row& row, const Scope& scope)
{
    // Yes-or-no conditions are answered here directly; whatever is left needs a number from
    // measure and a comparison.
    const SkillConditionType type = Words::convertToSkillConditionType(row.getType());
    switch (type) {
    case SkillConditionType::BOSS_BATTLE: return measures::isBossBattle();
    case SkillConditionType::NOT_BOSS_BATTLE: return !measures::isBossBattle();
    case SkillConditionType::ENEMY_ELEMENT: return measures::isEnemyOf(row.getTargetElementList());
    case SkillConditionType::ENEMY_TYPE: return measures::isEnemyOf(row.getTargetRaceMasterIdList());
    case SkillConditionType::BUFF: {
        const auto target = Words::convertToSkillConditionTargetType(row.getTargetType());
        const BikeBuffs& buffs = target == SkillConditionTargetType::SELF ? scope.partyBuffs : scope.enemyBuffs;
        // An unknown target has picked the enemy's list above, so it has to be ruled out here.
        return target != SkillConditionTargetType::UNKNOWN && measures::hasBuffNamed(buffs, row.getBuffType());
    }
    default:
        const auto measured = measure(row, type, scope);
        const auto comparison = Words::convertToSkillConditionValueCompareType(row.getValueCompareType());
        // Without a number the comparison is skipped and the condition counts as not met.
        return measured && BikeState::compareSkillConditionValue(*measured, row.getValue(), comparison);
    }
}

// A condition that the tables lack asks for nothing.
template <class Row>
bool holds(const std::shared_ptr<Row>& row, const Scope& scope)
{
    // With the flag ON the condition must be met, with any other flag it must not be. A chain of
    // 30 tested for being over 20 thus holds with ON and fails otherwise. A condition that has no
    // number counts as unmet, so it holds when the flag isn't ON.
    return !row
        || isMet(*row, scope)
        == (Words::convertToSkillConditionOffType(row->getConditionOffFlag()) == SkillConditionOffType::ON);
}

bool isCalledFor(const BikeState& state, const SkillComponentMaster& component)
{
    // A component without conditions runs whatever its own flag says, so this comes before the
    // flag is looked at.
    if (component.getSkillConditionMasterIdList().empty())
        return true;

    const bool allHold = std::ranges::all_of(component.getSkillConditionMasterList(),
        [&](const auto& condition) { return state.canExecSkillBySkillCondition(condition); });
    // The component has a flag of its own on top of those of its conditions. With ON all of them
    // must hold; otherwise one that fails is enough to call for the component, and it stays out
    // when all hold.
    return allHold == (component.getSkillConditionOffType() == SkillConditionOffType::ON);
}

bool wouldLeaveTheRoad(SkillComponentType type)
{
    return type == ITEM_FEVER || type == ITEM_CHAIN_UP || SkillUtil::isItemSkillFlight(type);
}

// A skill isn't used without its price, nor to slow an enemy that can't be slowed.
bool isIndispensable(SkillComponentType type)
{
    // These types veto the whole skill when they can't run, where others are just passed over; see
    // the loop in canExecSkill.
    return type == DEBUFF_SLOW || type == ITEM_CHAIN_DOWN || type == ITEM_CHAIN_DOWN_RATIO
        || SkillUtil::isSelfDemeritBuffSkill(type);
}

// Buffs of a multi skill, and some debuffs in a raid, go on top of whatever is there or on its way.
bool alwaysStacks(const BikeState::Unit& unit, const SkillComponentMaster& component, bool isTransformation)
{
    const SkillComponentType type = component.getType();
    // A buff needs both a type that can be multiple and a unit that can use a multi skill, so a
    // buff without a unit doesn't stack by this rule.
    if (component.getCategory() == SkillCategory::BUFF)
        return SkillUtil::isMultipleBuffSkill(type) && unit && unit->canUseMultiSkill(isTransformation);
    return component.getCategory() == SkillCategory::DEBUFF && (type == DEBUFF_DAMAGE_UP || type == DEBUFF_DECLINE)
        && BikeState::getInstance()->isRaidQuest();
}

bool standsInTheWay(const BikeBuff& carried, SkillComponentType type)
{
    // An effect from an enemy may have no matching component type, so it is also compared by its
    // enemy skill type.
    const bool isSame = carried.is(type) || SkillUtil::isSameBuffType(type, carried.getEnemySkillType());
    // A carried multi buff doesn't block a type that can be multiple. Combo buffs are tested
    // apart, so one that clashes blocks even when that exception applies.
    return (isSame && !(carried.getIsMultiBuff() && SkillUtil::isMultipleBuffSkill(type)))
        || SkillUtil::isSameComboBuff(carried.getUnitSkillComponentType(), type);
}

bool isLockingTheChain(const BikeState::Enemy& enemy)
{
    // Covers the time in which the enemy's chain lock is being played out, when the party's list
    // may not hold the lock yet.
    return enemy && enemy->getIsExecutingSkill() && enemy->getAnimating() && enemy->getCurrentSkill()
        && enemy->getCurrentSkill()->getType() == EnemySkillType::CHAIN_LOCK;
}

// Whether the party has an effect whose uses or seconds an item could change.
bool hasAdjustable(const BikeBuffs& buffs, BuffType buffType, SkillPeriodType period)
{
    // Concerns effects that are measured in seconds; those counted in uses are adjustable whatever
    // their kind. For buffs being out of reach decides, for debuffs the type does.
    auto hasFixedTime = [](const BikeBuff& buff) {
        if (buff.getBuffType() == BuffType::BUFF)
            return buff.isOutOfReach();
        return buff.is(EnemySkillType::DEATH_TIMER) || buff.is(EnemySkillType::CHAIN_LOCK)
            || buff.is(EnemySkillType::SKILL_LOCK);
    };
    return findFirst(buffs, [&](const BikeBuff& buff) {
        return buff.getBuffType() == buffType && buff.getExpireType() == period
            && !(period == SkillPeriodType::SECOND && hasFixedTime(buff));
    }) != nullptr;
}

}

bool BikeState::compareSkillConditionValue(float measured, float target, SkillConditionValueCompareType comparison)
{
    switch (comparison) {
    // When both numbers are 1 or more, neighbouring floats lie at least FLT_EPSILON apart, so this
    // is exact equality. The tolerance has an effect just for smaller values, such as ratios.
    case SkillConditionValueCompareType::EQUAL: return std::abs(measured - target) < FLT_EPSILON;
    case SkillConditionValueCompareType::OVER: return measured > target;
    case SkillConditionValueCompareType::UNDER: return measured < target;
    case SkillConditionValueCompareType::LARGER_THAN_OR_EQUAL_TO: return measured >= target;
    case SkillConditionValueCompareType::LESS_THAN_OR_EQUAL_TO: return measured <= target;
    // A comparison that isn't known fails, so the condition counts as not met.
    default: return false;
    }
}

bool BikeState::canExecSkillBySkillCondition(const std::shared_ptr<SkillConditionMaster>& condition) const
{
    // The scope and what it refers to live until the end of this full expression, which is long
    // enough as holds keeps nothing.
    return holds(condition, { party.units, effects.buffs, measures::enemyBuffs() });
}

bool BikeState::canExecLeaderSkillByLeaderSkillCondition(const std::shared_ptr<LeaderSkillConditionMaster>& condition,
    const BikeUnits& units, const BikeBuffs& partyBuffs, const BikeBuffs& enemyBuffs) const
{
    // The caller's units and buffs stand in for those of the state, but HP, chain, combo and the
    // race and cost measures still come from the shared state.
    return holds(condition, { units, partyBuffs, enemyBuffs });
}

bool BikeState::canExecSkill(const Unit& unit, const std::shared_ptr<SkillMaster>& skill, int level) const
{
    if (!skill || isProhibited(skill))
        return false;

    // Whether this is the unit's transformation skill is found by ID and handed down, because the
    // right to a multi skill is asked for separately in that case.
    const auto ofTransformation = unit ? unit->getTransformationSkill() : nullptr;
    const bool isTransformation = ofTransformation && ofTransformation->getID() == skill->getID();

    // One effect that can run is enough for the skill. If no component is called for, this stays
    // false and the skill can't be used.
    bool hasEffect = false;
    for (const Component& component : skill->getSkillComponentMasterList()) {
        // Comes before the vetoes, so a component whose conditions don't call for it can't block
        // the rest of the skill.
        if (!isCalledFor(*this, *component))
            continue;
        // On such a stage one component of these types stops the whole skill, even if other
        // components could run.
        if (ride.isEnemySkillStageParts && wouldLeaveTheRoad(component->getType()))
            return false;

        // An effect that can't run is dropped silently, unless it is indispensable. A skill with a
        // blocked attack buff and a possible heal is used for the heal, but not if its chain price
        // can't be paid.
        if (canExecSkill(unit, component, level, isTransformation))
            hasEffect = true;
        else if (isIndispensable(component->getType()))
            return false;
    }
    return hasEffect;
}

bool BikeState::canExecSkill(const Unit& unit, const Component& component, int level, bool isTransformation) const
{
    // A lock on the unit comes first, so effects that stack are held back too. Without a unit no
    // lock applies.
    if (unit && BikeSkillLockBuff::findBinding(effects.buffs, unit->getDeckPosIndex()))
        return false;
    // Passes over the queue as well as the effects in force, so the same buff can be queued
    // several times.
    if (alwaysStacks(unit, *component, isTransformation))
        return true;

    const Enemy enemy = getCurrentEnemy();
    // An enemy whose current skill is an interruption can't be slowed. As slowing is
    // indispensable, this refuses the whole skill.
    if (component->getType() == DEBUFF_SLOW && enemy && enemy->getIsCurrentSkillInterrupt())
        return false;
    // The queue is asked first, then what is in force already; an effect is refused if either has
    // its like.
    return !isOnItsWay(component) && canExecSkillBeforeSetup(unit, component, level, isTransformation);
}

// Whether a lasting effect like this one, or one that it clashes with, is queued already.
bool BikeState::isOnItsWay(const Component& component) const
{
    auto clashes = [&](const QueuedSkill& item) {
        return !SkillUtil::canExecuteItemSkills(item.skillType, component->getType());
    };

    switch (component->getCategory()) {
    case SkillCategory::ITEM:
        // Items can wait in three places: as a skill's action, as an item's action, or in the item
        // skill queue. All three are searched, or an item picked up just before could be doubled.
        return actionQueue.hasSameCategorySkillComponentAction(component)
            || actionQueue.hasSameCategoryItemSkillComponentAction(component)
            || std::ranges::any_of(effects.itemSkillQueue, clashes);
    case SkillCategory::BUFF:
    case SkillCategory::DEBUFF:
    case SkillCategory::SPHERE_CHANGE: return actionQueue.hasSameCategorySkillComponentAction(component);
    default: return false;
    }
}

// Looks at what is in force and not at the queue or at skill locks, which canExecSkill adds. The
// stacking rule is repeated so that the answer is the same when this is asked directly.
bool BikeState::canExecSkillBeforeSetup(
    const Unit& unit, const Component& component, int level, bool isTransformation) const
{
    if (alwaysStacks(unit, *component, isTransformation))
        return true;

    const SkillComponentType type = component->getType();
    const auto& change = effects.sphereChange;
    switch (component->getCategory()) {
    case SkillCategory::BUFF:
        // One carried buff that clashes is enough to refuse the new one; its strength and
        // remaining time don't matter.
        return !findFirst(effects.buffs, [&](const BikeBuff& buff) { return standsInTheWay(buff, type); });
    case SkillCategory::DEBUFF: return !findFirst(measures::enemyBuffs(), ofKind(type));
    case SkillCategory::ITEM: return canExecItem(unit, component, level, isTransformation);
    case SkillCategory::SPHERE_CHANGE:
        // A change that is still running blocks a new one only if its subjectPlayerNr is negative.
        return change.element == NO_ELEMENT || change.seconds <= 0 || change.subjectPlayerNr >= 0;
    default: return true;
    }
}

bool BikeState::canExecItem(const Unit& unit, const Component& component, int level, bool isTransformation) const
{
    const BikeBuffs& buffs = effects.buffs;
    switch (component->getType()) {
    case ITEM_MAGNET: return !ride.magnet;
    case ITEM_FLIGHT:
    case ITEM_FLIGHT_MINI: return !ride.flying;
    // Compare the next case: plain invincibility doesn't block ITEM_INVINCIBLE2, which can be put
    // on top of it, while the two stronger states block both.
    case ITEM_INVINCIBLE: return !ride.invincible && !ride.isEnhancedInvisible && !ride.eternalInvincible;
    case ITEM_INVINCIBLE2: return !ride.isEnhancedInvisible && !ride.eternalInvincible;
    case ITEM_FEVER:
    case ITEM_RAID_BOOST_TIME_FEVER: return !ride.fever;
    case ITEM_RESTORE_FEVER: return canRestoreFever();
    // Refused while the lock is in force and also while the enemy is still carrying it out.
    case ITEM_CHAIN_UP: return !haveBuff(EnemySkillType::CHAIN_LOCK) && !isLockingTheChain(getCurrentEnemy());
    // The chain is the price here. With a value of 10, a chain of 9 is refused and one of 10 is
    // spent whole.
    case ITEM_CHAIN_DOWN: return vitals.chain >= powerOf(*component, level).getValue();
    // A ratio up to 1 can be paid from any chain, even 0: 0.5 of 7 is 3 after rounding down. A
    // ratio of 1.5 at a chain of 10 would ask for 15 and is refused.
    case ITEM_CHAIN_DOWN_RATIO: return vitals.chain >= std::floor(powerOf(*component, level).getValue() * vitals.chain);
    // Count types look for effects that last a number of uses, period types for those that last
    // seconds. Without one that fits, the item would have nothing to change.
    case ITEM_FLACTUATE_BUFF_COUNT_VALUE:
    case ITEM_FLACTUATE_BUFF_COUNT_RATIO: return hasAdjustable(buffs, BuffType::BUFF, SkillPeriodType::ACTION);
    case ITEM_FLACTUATE_BUFF_PERIOD_VALUE:
    case ITEM_FLACTUATE_BUFF_PERIOD_RATIO: return hasAdjustable(buffs, BuffType::BUFF, SkillPeriodType::SECOND);
    case ITEM_FLACTUATE_DEBUFF_COUNT_VALUE:
    case ITEM_FLACTUATE_DEBUFF_COUNT_RATIO: return hasAdjustable(buffs, BuffType::DEBUFF, SkillPeriodType::ACTION);
    case ITEM_FLACTUATE_DEBUFF_PERIOD_VALUE:
    case ITEM_FLACTUATE_DEBUFF_PERIOD_RATIO: return hasAdjustable(buffs, BuffType::DEBUFF, SkillPeriodType::SECOND);
    case ITEM_SKILL_WAIT_DOWN_ALL:
    case ITEM_SKILL_WAIT_DOWN_LEADER:
    case ITEM_SKILL_WAIT_DOWN_SUPPORTER:
    case ITEM_SKILL_WAIT_DOWN_MEMBER:
        // One member whose wait can be shortened is enough. A unit that can use a multi skill
        // passes without a look at the others.
        return (unit && unit->canUseMultiSkill(isTransformation))
            || std::ranges::any_of(
                party.units, [&](const Unit& member) { return canApplySkillWaitDownSkill(component, member); });
    // Needs a unit that can transform and a gauge that is still charging; in any other state of
    // the gauge the item is refused.
    case ITEM_SOUL_GAUGE_UP: return soul.existsTransformableUnit && soul.state == SoulGaugeState::CHARGING;
    default: return true;
    }
}

}
