/*
 * Decides, without changing anything, whether a skill is worth using and whether its single
 * components may take effect. The overload for a whole skill walks the components whose conditions
 * call for them and asks the component overload about them: one allowed effect is enough, unless a
 * component that the skill can't do without is refused. The component overload tests skill locks,
 * stacking and the action queue, then leaves the rest to canExecSkillBeforeSetup, which compares
 * the component with what is already running.
 */
#include "game/battle/rules/actions/canExecSkill.h"

#include "game/battle/rules/BikeState.h"
#include "game/battle/rules/buffs/BikeSkillLockBuff.h"
#include "game/battle/rules/buffs/buffLists.h"
#include "game/battle/rules/enemy/BikeEnemy.h"
#include "game/battle/rules/formulas/measures.h"
#include "game/battle/rules/formulas/skillPower.h"
#include "game/battle/rules/party/BikeUnit.h"
#include "game/master/enemies/EnemySkillMaster.h"
#include "game/master/skills/SkillMaster.h"

#include <algorithm>
#include <cmath>

namespace korvan {

namespace {

using enum SkillComponentType;
using Component = BikeState::Component;
using Unit = BikeState::Unit;

bool isCalledFor(const BikeState& run, const SkillComponentMaster& component)
{
    if (component.getSkillConditionMasterIdList().empty())
        return true;

    const bool allHold = std::ranges::all_of(component.getSkillConditionMasterList(),
        [&](const auto& condition) { return run.canExecSkillBySkillCondition(condition); });
    // With ON, all conditions must hold. With any other setting the component is called for when
    // at least one of them fails.
    return allHold == (component.getSkillConditionOffType() == SkillConditionOffType::ON);
}

bool wouldLeaveTheRoad(SkillComponentType type)
{
    // While the enemy's stage parts are out, one such component makes canExecSkill refuse the
    // whole skill, whatever else it would do.
    return type == ITEM_FEVER || type == ITEM_CHAIN_UP || SkillUtil::isItemSkillFlight(type);
}

// A skill isn't used without its price, nor to slow an enemy that can't be slowed.
bool isIndispensable(SkillComponentType type)
{
    return type == DEBUFF_SLOW || type == ITEM_CHAIN_DOWN || type == ITEM_CHAIN_DOWN_RATIO
        || SkillUtil::isSelfDemeritBuffSkill(type);
}

// Buffs of a multi skill, and some debuffs in a raid, go on top of whatever is there or on its way.
bool alwaysStacks(const BikeState& run, const Unit& unit, const SkillComponentMaster& component, bool isTransformation)
{
    const SkillComponentType type = component.getType();
    // A buff without a unit can't stack this way, since it is the unit that is asked for the right
    // to a multi skill.
    if (component.getCategory() == SkillCategory::BUFF)
        return SkillUtil::isMultipleBuffSkill(type) && unit && unit->canUseMultiSkill(isTransformation);
    return component.getCategory() == SkillCategory::DEBUFF && (type == DEBUFF_DAMAGE_UP || type == DEBUFF_DECLINE)
        && run.isRaidQuest();
}

bool standsInTheWay(const BikeBuff& carried, SkillComponentType type)
{
    // An effect of the same kind may come from the party or from an enemy skill, so both of the
    // carried buff's types are compared.
    const bool isSame = carried.is(type) || SkillUtil::isSameBuffType(type, carried.getEnemySkillType());
    // A carried multi buff makes room for another of the multiple kinds, but a combo buff that
    // SkillUtil calls the same blocks in either case.
    return (isSame && !(carried.getIsMultiBuff() && SkillUtil::isMultipleBuffSkill(type)))
        || SkillUtil::isSameComboBuff(carried.getUnitSkillComponentType(), type);
}

bool isLockingTheChain(const BikeState::Enemy& enemy)
{
    // This catches the lock while the enemy is still performing it. The lock as a running effect
    // is looked for separately by canExecItem.
    return enemy && enemy->getIsExecutingSkill() && enemy->getAnimating() && enemy->getCurrentSkill()
        && enemy->getCurrentSkill()->getType() == EnemySkillType::CHAIN_LOCK;
}

// Whether the party has an effect whose uses or seconds an item could change.
bool hasAdjustable(const BikeBuffs& buffs, BuffType buffType, SkillPeriodType period)
{
    // Effects whose seconds an item can't change: for buffs those out of reach, for the rest the
    // three timed enemy effects named here.
    auto hasFixedTime = [](const BikeBuff& buff) {
        if (buff.getBuffType() == BuffType::BUFF)
            return buff.isOutOfReach();
        return buff.is(EnemySkillType::DEATH_TIMER) || buff.is(EnemySkillType::CHAIN_LOCK)
            || buff.is(EnemySkillType::SKILL_LOCK);
    };
    return findFirst(buffs, [&](const BikeBuff& buff) {
        // The fixed-time test applies to seconds alone, so an effect that is counted in actions
        // stays adjustable even if it is out of reach.
        return buff.getBuffType() == buffType && buff.getExpireType() == period
            && !(period == SkillPeriodType::SECOND && hasFixedTime(buff));
    }) != nullptr;
}

// Whether a lasting effect like this one, or one that it clashes with, is queued already.
bool isOnItsWay(const BikeState& run, const Component& component)
{
    auto clashes = [&](const BikeState::QueuedSkill& item) {
        return !SkillUtil::canExecuteItemSkills(item.skillType, component->getType());
    };

    const BikeBattleActionQueue& queue = run.getActionQueue();
    // Items are also held against the run's own item queue, where a different type can clash.
    // Categories that aren't listed never count as being on their way.
    switch (component->getCategory()) {
    case SkillCategory::ITEM:
        return queue.hasSameCategorySkillComponentAction(component)
            || queue.hasSameCategoryItemSkillComponentAction(component)
            || std::ranges::any_of(run.getItemSkillQueue(), clashes);
    case SkillCategory::BUFF:
    case SkillCategory::DEBUFF:
    case SkillCategory::SPHERE_CHANGE: return queue.hasSameCategorySkillComponentAction(component);
    default: return false;
    }
}

bool canExecItem(const BikeState& run, const Unit& unit, const Component& component, int level, bool isTransformation)
{
    const BikeBuffs& buffs = run.getBuffs();
    switch (component->getType()) {
    case ITEM_MAGNET: return !run.getMagnet();
    case ITEM_FLIGHT:
    case ITEM_FLIGHT_MINI: return !run.getFlying();
    // The plain kind is refused under any invincibility. The second kind ignores the plain one, so
    // it can still be used on top of it.
    case ITEM_INVINCIBLE: return !run.getInvincible() && !run.getIsEnhancedInvisible() && !run.getEternalInvincible();
    case ITEM_INVINCIBLE2: return !run.getIsEnhancedInvisible() && !run.getEternalInvincible();
    case ITEM_FEVER:
    case ITEM_RAID_BOOST_TIME_FEVER: return !run.getFever();
    // The chain has had it, and has since fallen back from it.
    case ITEM_RESTORE_FEVER: return run.findFever(run.getChain(), run.getUsedFeverThreshold()).has_value();
    case ITEM_CHAIN_UP: return !run.haveBuff(EnemySkillType::CHAIN_LOCK) && !isLockingTheChain(run.getCurrentEnemy());
    // The chain must cover the full price: a price of 20 is refused at a chain of 15 and paid at
    // 20.
    case ITEM_CHAIN_DOWN: return run.getChain() >= powerOf(*component, level).getValue();
    case ITEM_CHAIN_DOWN_RATIO:
        // The price is a share of the chain, rounded down. At a chain of 35 a ratio of 0.5 costs
        // 17 and passes, and a ratio above 1 fails once the rounded price exceeds the chain.
        return run.getChain() >= std::floor(powerOf(*component, level).getValue() * run.getChain());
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
        // A unit with the right to a multi skill passes at once. Otherwise at least one member of
        // the party must be able to gain from the shorter wait.
        return (unit && unit->canUseMultiSkill(isTransformation))
            || std::ranges::any_of(
                run.getUnits(), [&](const Unit& member) { return run.canApplySkillWaitDownSkill(component, member); });
    case ITEM_SOUL_GAUGE_UP:
        return run.getExistsTransformableUnit() && run.getSoulGaugeState() == SoulGaugeState::CHARGING;
    default: return true;
    }
}

}

bool canExecSkill(const BikeState& run, const Unit& unit, const SkillMaster& skill, int level)
{
    // The transformation skill is recognised by its ID, and the answer is handed down because the
    // right to a multi skill depends on it. Without a unit it is false.
    const auto ofTransformation = unit ? unit->getTransformationSkill() : nullptr;
    const bool isTransformation = ofTransformation && ofTransformation->getID() == skill.getID();

    bool hasEffect = false;
    for (const Component& component : skill.getSkillComponentMasterList()) {
        // A component that isn't called for is passed over entirely: it can neither block the
        // skill nor justify it, even if it is a price.
        if (!isCalledFor(run, *component))
            continue;
        // This comes before the component's own test, so it ends the search even when an earlier
        // component was allowed.
        if (run.getIsEnemySkillStageParts() && wouldLeaveTheRoad(component->getType()))
            return false;

        // With a buff that is already carried and a second effect that is free, the skill passes.
        // If the refused one is a chain price instead, the whole skill fails.
        if (canExecSkill(run, unit, component, level, isTransformation))
            hasEffect = true;
        else if (isIndispensable(component->getType()))
            return false;
    }
    // It stays false for a skill without components, or with none that are called for.
    return hasEffect;
}

bool canExecSkill(const BikeState& run, const Unit& unit, const Component& component, int level, bool isTransformation)
{
    // The lock goes by the unit's place in the deck and comes first, so that it also stops the
    // buffs that would otherwise always stack.
    if (unit && BikeSkillLockBuff::findBinding(run.getBuffs(), unit->getDeckPosIndex()))
        return false;
    if (alwaysStacks(run, unit, *component, isTransformation))
        return true;

    const auto enemy = run.getCurrentEnemy();
    // An interrupt can't be slowed. As slowing is indispensable, this refusal also fails the skill
    // that contains it.
    if (component->getType() == DEBUFF_SLOW && enemy && enemy->getIsCurrentSkillInterrupt())
        return false;
    return !isOnItsWay(run, component) && canExecSkillBeforeSetup(run, unit, component, level, isTransformation);
}

bool canExecSkillBeforeSetup(
    const BikeState& run, const Unit& unit, const Component& component, int level, bool isTransformation)
{
    // Asked again because this function can be called directly, as the check of queued actions
    // does through BikeState. It tests neither the lock nor the queue, where an action that
    // already waits could count against itself.
    if (alwaysStacks(run, unit, *component, isTransformation))
        return true;

    const SkillComponentType type = component->getType();
    switch (component->getCategory()) {
    case SkillCategory::BUFF:
        return !findFirst(run.getBuffs(), [&](const BikeBuff& buff) { return standsInTheWay(buff, type); });
    // Debuffs are compared with what the enemy carries, not with the party's buffs as in the case
    // above.
    case SkillCategory::DEBUFF: return !findFirst(measures::enemyBuffs(), ofKind(type));
    case SkillCategory::ITEM: return canExecItem(run, unit, component, level, isTransformation);
    case SkillCategory::SPHERE_CHANGE: return run.canChangeSpheres();
    default: return true;
    }
}

}
