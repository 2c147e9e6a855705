/*
 * Tests a queued skill as a whole just before it plays, and returns the action to show together
 * with the effects cleared to follow it. ChainCheck steps through the queue by marking the current
 * action done and asking for the next, until the next one no longer belongs to the same skill. The
 * effects it passes are set aside; they are then put back as not started, or the skill is dropped
 * and its owner gets the use back. Enemy actions and those without a subject pass untested, and a
 * remote skill is only kept from slowing an interrupt.
 */
#include "game/battle/rules/actions/checkAction.h"

#include "game/battle/rules/BikeState.h"
#include "game/battle/rules/actions/BikeBattleAction.h"
#include "game/battle/rules/buffs/BikeSkillLockBuff.h"
#include "game/battle/rules/enemy/BikeEnemy.h"
#include "game/battle/rules/party/BikeAf.h"
#include "game/battle/rules/party/BikeUnit.h"
#include "game/battle/rules/party/SoulGaugeController.h"
#include "game/master/owned/Unit2.h"
#include "game/master/skills/SkillComponentMaster.h"

namespace korvan {

namespace {

using enum BattleActionType;
using enum BikeBattleActionState;
using Action = BikeBattleActionQueue::Action;
using Type = SkillComponentType;

Type typeOf(const BikeBattleAction& action)
{
    const auto component = action.getSubjectSkillComponentMaster();
    // Actions without a component answer UNKNOWN, so the callers can compare types without a null
    // check.
    return component ? component->getType() : Type::UNKNOWN;
}

bool continuesChain(const BikeBattleAction& action, const Action& next)
{
    if (!next)
        return false;
    const auto& unit = action.getSubjectUnit();
    // A transformation changes the unit in the middle of a chain, so this must come before the
    // test for the same unit. The check that `unit` is set keeps two nulls from matching: an
    // action without a unit, and a next unit that has no earlier form.
    if (unit && next->getSubjectUnit() && next->getSubjectUnit()->getBeforeTransformationUnit() == unit)
        return true;
    if (next->getSubjectEnemy() || next->getSubjectUnit() != unit || next->getSubjectAf() != action.getSubjectAf())
        return false;

    const BattleActionType type = next->getActionType();
    // The same unit can have more waiting behind its skill. These types begin something new and so
    // end the chain.
    return type != UNIT_NORMAL_ATTACK && type != MIRU_SUMMON && !(type == CUT_IN && next->getIsTransformation());
}

// Without one of these the rest of a skill would be had for free.
bool isPriceOfSkill(Type type)
{
    // The same types as isIndispensable in canExecSkill.cpp. Keep the two in step, or a skill
    // could be accepted when tapped and judged by other rules when played.
    return type == Type::DEBUFF_SLOW || type == Type::ITEM_CHAIN_DOWN || type == Type::ITEM_CHAIN_DOWN_RATIO
        || SkillUtil::isSelfDemeritBuffSkill(type);
}

// One walk along a chain. An action that has been looked at is marked done, so that the queue offers the next.
class ChainCheck {
public:
    // The controller is held by reference and must outlive the check.
    ChainCheck(Action first, const SoulGaugeController& soulGauge)
        : action(std::move(first))
        , soulGauge(soulGauge)
    {
    }

    CheckedAction ofRemoteSkill()
    {
        // It is a loop because several slowing effects can follow one another. If the chain ends
        // with them, nothing is left to show.
        while (isEnemyInterrupting() && typeOf(*action) == Type::DEBUFF_SLOW) {
            if (!dropAndMoveOn())
                return {};
        }
        return { action };
    }

    CheckedAction ofOwnSkill()
    {
        while (!isOver)
            examine();
        return result;
    }

private:
    // Looks at one action, and moves on to the next or ends the walk.
    void examine()
    {
        // An action cleared by an earlier walk skips its conditions and the test of its effect,
        // but not the enemy's bar below, since the enemy may have acted since then.
        const bool isCleared = action->getIsCheckedCanExecAction();
        if (!isCleared && !meetsConditions()) {
            if (!dropAndMoveOn())
                end(setAside.empty() ? fail() : replay());
            return;
        }
        if (isBarredByEnemy())
            return dropChainSoFar();
        // Both kinds go out as they are, without being marked done and without the rest of the
        // chain.
        if (isCleared || (action->getActionType() == UNIT_TRANSFORMATION && !action->getIsTransformation()))
            return end({ action });

        // The cut-in is remembered and the walk goes on, so that it is shown only if something
        // after it can run.
        if (action->getActionType() == CUT_IN) {
            cutIn = action;
            if (!moveOn())
                end({ cutIn });
            return;
        }

        const bool isAllowed = mayRun();
        if (!isAllowed && isPriceOfSkill(typeOf(*action))) {
            // The rest of the chain is marked done first, so that fail removes all of it from the
            // queue at once.
            while (moveOn()) {}
            return end(fail());
        }
        // An effect that may not run is set aside as well. With one allowed and one refused
        // effect, the chain that is replayed holds both.
        hasAllowedEffect = hasAllowedEffect || isAllowed;
        setAside.push_back(action);
        if (!moveOn())
            end(hasAllowedEffect ? replay() : fail());
    }

    void end(CheckedAction found)
    {
        result = std::move(found);
        isOver = true;
    }

    bool moveOn()
    {
        // The mark must come before the question, or the queue could offer the same action again.
        action->setActionState(DONE);
        Action next = queue.getNextPlayableAction();
        if (!continuesChain(*action, next))
            return false;
        action = std::move(next);
        return true;
    }

    bool dropAndMoveOn()
    {
        action->setActionState(DONE);
        // Only this action leaves the queue. Those set aside are also marked done at this point
        // and must stay for the replay.
        queue.popDoneSpecifiedAction(action);
        return moveOn();
    }

    void dropChainSoFar()
    {
        action->setActionState(DONE);
        // Here all that is marked done goes, including the effects that had passed, and the walk
        // starts afresh with what follows.
        queue.popDoneActions();
        setAside.clear();
        hasAllowedEffect = false;
        // A cleared action belongs to a skill that has already begun to play, so it vanishes
        // without a failure being shown.
        if (action->getIsCheckedCanExecAction())
            end({});
        else if (!moveOn())
            end(fail());
    }

    CheckedAction replay()
    {
        // The walk left these marked done. Being not started again lets the queue offer them, and
        // the flag lets the next check pass them on without a second walk.
        for (const Action& effect : setAside) {
            effect->setActionState(NOT_STARTED);
            effect->setIsCheckedCanExecAction(true);
        }
        // Without a cut-in the first effect leads, so the list must not be empty here; both
        // callers see to that.
        return { cutIn ? cutIn : setAside.front(), setAside };
    }

    CheckedAction fail()
    {
        queue.popDoneActions();
        if (action->getIsTransformation())
            soulGauge.revertStatusToTransformationReady();

        // Queuing the skill used it up, so the wait, the remaining count and the skill's step are
        // all taken back.
        if (const auto& unit = action->getSubjectUnit()) {
            unit->setSkillWait(0);
            unit->incrementRemainingSkillCount();
            unit->stepDownToPrevSkill();
            return { BikeBattleAction::createSkillFailed(unit) };
        }
        action->getSubjectAf()->incrementRemainingSkillCount();
        return { BikeBattleAction::createSkillFailed(action->getSubjectAf()) };
    }

    bool meetsConditions() const
    {
        const auto component = action->getSubjectSkillComponentMaster();
        if (!component || component->getSkillConditionMasterIdList().empty())
            return true;
        const bool allHold = std::ranges::all_of(component->getSkillConditionMasterList(),
            [this](const auto& condition) { return battle.canExecSkillBySkillCondition(condition); });
        // With OFF at least one condition must fail; otherwise all must hold.
        return allHold == (component->getSkillConditionOffType() != SkillConditionOffType::OFF);
    }

    bool isEnemyInterrupting() const
    {
        const auto enemy = battle.getCurrentEnemy();
        return enemy && enemy->getIsCurrentSkillInterrupt();
    }

    // Nothing skips the road that an enemy has laid, or slows its interrupt.
    bool isBarredByEnemy() const
    {
        const Type type = typeOf(*action);
        const bool skipsRoad = type == Type::ITEM_FLIGHT || type == Type::ITEM_FLIGHT_MINI || type == Type::ITEM_FEVER
            || type == Type::ITEM_CHAIN_UP;
        return (skipsRoad && battle.getIsEnemySkillStageParts())
            || (type == Type::DEBUFF_SLOW && isEnemyInterrupting());
    }

    bool mayRun() const
    {
        const auto component = action->getSubjectSkillComponentMaster();
        const auto& unit = action->getSubjectUnit();
        if (!component)
            return true;
        const int level = unit ? unit->getUnit()->getSkillLevel() : 1;
        // canExecSkillBeforeSetup doesn't look at skill locks, so a lock laid after the tap is
        // caught here.
        return battle.canExecSkillBeforeSetup(unit, component, level, action->getIsTransformation())
            && !(action->getActionType() == UNIT_SKILL_ATTACK
                && BikeSkillLockBuff::findBinding(battle.getBuffs(), unit->getDeckPosIndex()));
    }

    // This must stay declared above `queue`, which is initialised from it.
    BikeState& battle = *BikeState::getInstance();
    BikeBattleActionQueue& queue = battle.getActionQueue();
    Action action;
    const SoulGaugeController& soulGauge;
    Action cutIn;
    BikeBattleActionQueue::Actions setAside;
    bool hasAllowedEffect = false;
    CheckedAction result;
    bool isOver = false;
};

}

CheckedAction checkAction(const Action& action, const SoulGaugeController& soulGauge)
{
    if (action->isRemoteSkill())
        return ChainCheck(action, soulGauge).ofRemoteSkill();
    if (action->getSubjectEnemy() || !action->hasSubject())
        return { action };
    return ChainCheck(action, soulGauge).ofOwnSkill();
}

}
