/*
 * Holds the actions the battle has yet to finish showing in four lists: the enemy's death, skills,
 * normal attacks and the enemy's moves. The push methods split a skill into a cut-in and one
 * action for each effect, and change the unit's counts, step and wait at once, not when the skill
 * plays. getNextPlayableAction then picks by precedence across the lists without removing or
 * starting anything. An action leaves through the pop methods once its state is DONE, and finished
 * attacks and skills are counted on the way out. HP, the current enemy and its phase are read from
 * BikeState, which must hold its units, afs and enemy before loadFromJson runs.
 */
#include "game/battle/rules/actions/BikeBattleActionQueue.h"

#include "game/battle/rules/BikeState.h"
#include "game/battle/rules/actions/BikeBattleAction.h"
#include "game/battle/rules/enemy/BikeEnemy.h"
#include "game/battle/rules/party/BikeAf.h"
#include "game/battle/rules/party/BikeUnit.h"
#include "game/battle/rules/party/shortenNewWait.h"
#include "game/battle/rules/run/savedFields.h"
#include "game/battle/rules/state/battleLog.h"
#include "game/master/skills/SkillMaster.h"
#include "game/platform/sound/voices/BattleVoiceEngine.h"

#include <algorithm>

namespace korvan {

namespace {

using enum BattleActionType;
using enum BikeBattleActionState;
using Action = BikeBattleActionQueue::Action;
using Actions = BikeBattleActionQueue::Actions;

// Gives 0 for a missing skill, so the loops that queue effects simply do nothing.
int countComponents(const std::shared_ptr<SkillMaster>& skill)
{
    return skill ? static_cast<int>(skill->getSkillComponentMasterList().size()) : 0;
}

// The last effect that has a line of its own decides what is called out.
SkillComponentType voiceTypeOf(const SkillMaster& skill)
{
    // Walks from the back: if the first two of three effects have a line and the third has none,
    // the second one's type is returned.
    const auto& components = skill.getSkillComponentMasterList();
    for (auto component = components.rbegin(); component != components.rend(); ++component) {
        if (BattleVoiceEngine::convertToVoiceType((*component)->getType()) != BattleVoiceEngine::NONE)
            return (*component)->getType();
    }
    // With no line on any effect, the first effect's type still goes into the cut-in; UNKNOWN is
    // left for a skill without effects.
    return components.empty() ? SkillComponentType::UNKNOWN : components.front()->getType();
}

// Another player or a saved run may name an effect, a unit or a player that isn't there.
bool canBePlayed(const BikeBattleAction& action)
{
    // A cut-in or a summon needs only a subject. An effect must also find its component, so an
    // index beyond the skill's list fails here.
    return action.hasSubject() && (!action.isEffect() || action.getSubjectSkillComponentMaster());
}

// Drops an action that can't be played without telling the caller, so the push methods needn't
// check each index or subject themselves.
void append(Actions& actions, Action action)
{
    if (!canBePlayed(*action))
        return;

    // Logged before the push, because the move leaves `action` empty.
    battleLog::write(BikeLogTag::ACTION_QUEUED, *action);
    actions.push_back(std::move(action));
}

void appendEffects(Actions& actions, const std::shared_ptr<BikeUnit>& unit, bool isTransformation)
{
    // The unit's skill is asked for again in each round, so the unit may step up to its next skill
    // only after this loop.
    for (int index = 0; index < countComponents(unit->getSkill(isTransformation)); ++index)
        append(
            actions, BikeBattleAction::createUnitSkillAttack(unit, index, unit->getPlayerNr(), -1, isTransformation));
}

// Call it after stepUpToNextSkill, so that the wait is that of the skill now current. The full
// wait is set first and shortened second; the other way round the shortening would be overwritten.
void setNextWait(const std::shared_ptr<BikeUnit>& unit)
{
    unit->setSkillWait(unit->getCurrentSkillInitialWaitCount());
    shortenNewWait(unit);
}

// Returns the earliest action that hasn't started, or null. One that is PLAYING or DONE is passed
// over and doesn't hold back those behind it. std::invoke lets the test be a getter such as
// &BikeBattleAction::getIsInterrupt as well as a lambda.
template <class Test>
Action firstStartable(const Actions& actions, Test passes)
{
    for (const auto& action : actions) {
        if (action->getActionState() == NOT_STARTED && std::invoke(passes, *action))
            return action;
    }
    return nullptr;
}

Action firstStartable(const Actions& actions)
{
    return firstStartable(actions, [](const BikeBattleAction&) { return true; });
}

// The type is captured by value, since the returned test outlives this call.
auto ofType(BattleActionType type)
{
    return [type](const BikeBattleAction& action) { return action.getActionType() == type; };
}

// An action that is PLAYING still counts as unfinished.
template <class Test>
bool hasUnfinished(const Actions& actions, Test passes)
{
    return std::ranges::any_of(
        actions, [&](const Action& action) { return action->getActionState() != DONE && passes(*action); });
}

// The same for the effects of skills; the test gets the action and its component.
template <class Test>
bool hasUnfinishedEffect(const Actions& actions, Test passes)
{
    return hasUnfinished(actions, [&](const BikeBattleAction& action) {
        const auto component = action.getSubjectSkillComponentMaster();
        return component && passes(action, *component);
    });
}

// Removes actions in any state, even one that is playing, and doesn't count them as finished.
void dropAll(Actions& actions)
{
    battleLog::removeIf(actions, BikeLogTag::ACTION_DROPPED, [](const BikeBattleAction&) { return true; });
}

}

// The heroine summons the unit, and each effect of its attack follows. The scene's TurnOrder begins them, once nothing
// with precedence is left.
void BikeBattleActionQueue::pushNormalAttack(const std::shared_ptr<BikeUnit>& unit)
{
    append(attackActions, BikeBattleAction::createMiruSummon(unit));
    for (int index = 0; index < countComponents(unit->getNormalAttack()); ++index)
        append(attackActions, BikeBattleAction::createUnitNormalAttack(unit, index));
}

// Counts at the moment of queueing. A skill used twice has its ID in the list twice.
void BikeBattleActionQueue::countSkill(const SkillMaster& skill)
{
    ++skillUseCount;
    invokedSkillMasterIds.push_back(skill.getID());
}

void BikeBattleActionQueue::pushSpSkillAction(const std::shared_ptr<BikeUnit>& unit)
{
    const auto skill = unit->getSkill();
    if (!skill)
        return;

    append(skillActions, BikeBattleAction::createCutIn(unit, voiceTypeOf(*skill), false));
    appendEffects(skillActions, unit, false);
    countSkill(*skill);
    // The effects above were read from the unit's current skill, so stepping up has to wait until
    // they are queued; the new wait in turn belongs to the skill stepped up to.
    unit->decrementRemainingSkillCount();
    unit->stepUpToNextSkill();
    setNextWait(unit);
}

void BikeBattleActionQueue::pushSpSkillActionAf(const std::shared_ptr<BikeAf>& af)
{
    const auto& skill = af->getSkill();
    if (!skill)
        return;

    append(skillActions, BikeBattleAction::createCutIn(af, voiceTypeOf(*skill)));
    for (int index = 0; index < countComponents(skill); ++index)
        append(skillActions, BikeBattleAction::createAfSkill(af, index));
    countSkill(*skill);
    af->decrementRemainingSkillCount();
}

void BikeBattleActionQueue::pushTransformationAction(const std::shared_ptr<BikeUnit>& unit)
{
    // The transformation may come without a skill. The cut-in then has no voice type, no effects
    // follow and no skill is counted, but the unit's wait is set anew all the same.
    const auto skill = unit->getTransformationSkill();
    append(skillActions,
        BikeBattleAction::createCutIn(unit, skill ? voiceTypeOf(*skill) : SkillComponentType::UNKNOWN, true));
    append(skillActions, BikeBattleAction::createUnitTransformation(unit));
    appendEffects(skillActions, unit, true);
    setNextWait(unit);
    if (skill)
        countSkill(*skill);
}

void BikeBattleActionQueue::pushFinishTransformationAction(const std::shared_ptr<BikeUnit>& unit)
{
    append(skillActions, BikeBattleAction::createUnitFinishTransformation(unit));
    setNextWait(unit);
}

void BikeBattleActionQueue::pushMultiSkillAction(const std::shared_ptr<BikeUnit>& unit,
    const std::vector<int>& componentIndexes, const std::map<int, int>& fixValues, bool isTransformation)
{
    // Accepts a null unit, and queues nothing once the party is out of HP.
    const auto skill = unit ? unit->getSkill(isTransformation) : nullptr;
    if (!skill || BikeState::getInstance()->getHp() <= 0)
        return;

    const int playerNr = unit->getPlayerNr();
    append(
        skillActions, BikeBattleAction::createMultiSkillCutIn(unit, voiceTypeOf(*skill), playerNr, isTransformation));
    for (int position = 0; position < std::ssize(componentIndexes); ++position) {
        // The values are keyed by position in `componentIndexes`, not by component index. With
        // indexes {2, 0} and values {1: 500}, component 2 gets -1 and component 0 gets 500.
        const int fixValue = fixValues.contains(position) ? fixValues.at(position) : -1;
        append(skillActions,
            BikeBattleAction::createUnitSkillAttack(
                unit, componentIndexes[position], playerNr, fixValue, isTransformation));
    }

    countSkill(*skill);
    unit->decrementRemainingSkillCount();
    // A transformation's skill leaves the unit's own skill at its present step.
    if (!isTransformation)
        unit->stepUpToNextSkill();
    setNextWait(unit);
}

void BikeBattleActionQueue::pushEnemyAttack(const std::shared_ptr<BikeEnemy>& enemy)
{
    append(enemyActions, BikeBattleAction::createEnemyAttack(enemy));
}

void BikeBattleActionQueue::pushEnemyInterruption(const std::shared_ptr<BikeEnemy>& enemy)
{
    append(enemyActions, BikeBattleAction::createEnemyInterruption(enemy));
}

void BikeBattleActionQueue::pushEnemyPoisonDeadAction()
{
    // Keeps the death from being queued twice; even a finished one blocks another until it has
    // been popped.
    if (enemyDeadActions.empty())
        append(enemyDeadActions, BikeBattleAction::createEnemyPoisonDead(BikeState::getInstance()->getCurrentEnemy()));
}

void BikeBattleActionQueue::pushEnemyReceivedLightningDamage(const std::shared_ptr<BikeEnemy>& enemy)
{
    enemyActions.insert(enemyActions.begin(), BikeBattleAction::createEnemyReceivedLightningDamage(enemy));
}

void BikeBattleActionQueue::pushEnemyReceivedRegen(const std::shared_ptr<BikeEnemy>& enemy)
{
    enemyActions.insert(enemyActions.begin(), BikeBattleAction::createEnemyReceivedRegen(enemy));
}

void BikeBattleActionQueue::pushEnemyCounterAttack(const std::shared_ptr<BikeEnemy>& enemy)
{
    // Goes to the front so that it also comes before a waiting attack where the choice is simply
    // the first startable enemy action, as with an immediate skill.
    enemyActions.insert(enemyActions.begin(), BikeBattleAction::createEnemyCounterAttack(enemy));
}

void BikeBattleActionQueue::pushEnemyChangeHpPhase(
    const std::shared_ptr<BikeEnemy>& enemy, const std::string& enemySkillId)
{
    enemyActions.insert(enemyActions.begin(), BikeBattleAction::createEnemyChangeHpPhase(enemy, enemySkillId));
}

Action BikeBattleActionQueue::getNextPlayableAction() const
{
    const BikeState* state = BikeState::getInstance();

    // In a room the enemy's death is shown even to a party that is out.
    if (auto death = firstStartable(enemyDeadActions); death && state->isSharedRun())
        return death;
    // A party without HP gets nothing more to play, whatever is still queued.
    if (state->getHp() <= 0)
        return nullptr;

    if (const auto enemy = state->getCurrentEnemy(); enemy && state->enemyIsAlive())
        return getNextAgainstLivingEnemy(enemy);

    // A skill whose first effect has killed the enemy plays to its end.
    const Action first = skillActions.empty() ? nullptr : skillActions.front();
    // Looks at the front only, so done actions must have been popped before. A front that begins a
    // new skill, such as a cut-in, isn't continued from anything, and the enemy's death goes
    // first.
    if (first && first->getActionState() == NOT_STARTED && first->isContinuedFromPreviousAction())
        return first;
    return firstStartable(enemyDeadActions);
}

// The order of these checks is the precedence of the battle; moving one changes who acts first.
// Null means that nothing may start at the moment, not that the lists are empty.
Action BikeBattleActionQueue::getNextAgainstLivingEnemy(const std::shared_ptr<BikeEnemy>& enemy) const
{
    // Phase change, lightning and regen are looked for by kind, so they come in this order
    // wherever they stand in the list, and even when the enemy is slow.
    if (auto phaseChange = firstStartable(enemyActions, &BikeBattleAction::getIsChangeHpPhase))
        return phaseChange;
    if (auto lightning = firstStartable(enemyActions, ofType(ENEMY_RECEIVED_LIGHTNING_DAMAGE)))
        return lightning;
    if (auto regen = firstStartable(enemyActions, ofType(ENEMY_RECEIVED_REGEN)))
        return regen;

    // Nobody acts before a first strike, but a phase without HP will never queue one.
    const bool isSlow = enemy->isSlow();
    const bool isPhaseOver = BikeState::getInstance()->getIsChangeHpPhaseEnemy() && enemy->getHp() <= 0;
    // While an immediate skill is pending this may return null, which holds back skills and
    // attacks until the enemy's strike is queued. With the phase at 0 HP and no enemy action
    // queued, it falls through to the death below.
    if (enemy->getIsCurrentSkillImmediate() && !isSlow && !(isPhaseOver && enemyActions.empty()))
        return firstStartable(enemyActions);
    // This death is made on the spot and belongs to none of the lists.
    if (isPhaseOver)
        return BikeBattleAction::createEnemyPoisonDead(enemy);
    if (auto counter = firstStartable(enemyActions, ofType(ENEMY_COUNTER_ATTACK)))
        return counter;

    // A slow enemy, or a delay count above 0, holds back interruptions here and ordinary enemy
    // moves at the end, while the party's skills and attacks go on.
    const bool enemyIsFree = !isSlow && sphereGettingDelayCount == 0;
    if (auto interruption = firstStartable(enemyActions, &BikeBattleAction::getIsInterrupt);
        interruption && enemyIsFree)
        return interruption;
    if (auto skill = firstStartable(skillActions))
        return skill;

    const Action ofEnemy = firstStartable(enemyActions);
    // When the enemy's current skill is an interrupt, its waiting action goes after the skills but
    // before the units' normal attacks.
    if (ofEnemy && enemy->getIsCurrentSkillInterrupt())
        return ofEnemy;
    if (auto attack = firstStartable(attackActions))
        return attack;
    // An ordinary enemy move comes last, once no skill or attack is left to start.
    return enemyIsFree ? ofEnemy : nullptr;
}

// Takes the first startable skill action without the precedence, HP or enemy checks of
// getNextPlayableAction.
Action BikeBattleActionQueue::getPlayableSpecialSkillAction() const
{
    return firstStartable(skillActions);
}

// Skills of other players don't count as remaining.
bool BikeBattleActionQueue::hasSpecialSkillActionRemaining() const
{
    return hasUnfinished(skillActions, [](const auto& action) { return !action.isRemoteSkill(); });
}

bool BikeBattleActionQueue::hasSameUnitAction(const std::shared_ptr<BikeUnit>& unit) const
{
    // Compares pointers, so pass a real unit: null would match an action that has no subject unit,
    // such as an af's.
    return hasUnfinished(skillActions, [&](const auto& action) { return action.getSubjectUnit() == unit; });
}

bool BikeBattleActionQueue::hasSameUnitTransformationAction(const std::shared_ptr<BikeUnit>& unit) const
{
    return hasUnfinished(skillActions, [&](const auto& action) {
        return action.getSubjectUnit() == unit && action.getActionType() == UNIT_TRANSFORMATION;
    });
}

bool BikeBattleActionQueue::hasSameAfAction(const std::shared_ptr<BikeAf>& af) const
{
    return hasUnfinished(skillActions, [&](const auto& action) { return action.getSubjectAf() == af; });
}

bool BikeBattleActionQueue::hasSameCategorySkillComponentAction(
    const std::shared_ptr<SkillComponentMaster>& component) const
{
    // A multi-skill effect and an ordinary one of the same type count as different here; the
    // overload that takes only a type doesn't tell them apart.
    return hasUnfinishedEffect(skillActions, [&](const auto& action, const auto& queued) {
        return !action.isRemoteSkill() && queued.getType() == component->getType()
            && queued.getIsMultiSkillComponent() == component->getIsMultiSkillComponent();
    });
}

bool BikeBattleActionQueue::hasSameCategorySkillComponentAction(SkillComponentType type) const
{
    return hasUnfinishedEffect(skillActions,
        [&](const auto& action, const auto& queued) { return !action.isRemoteSkill() && queued.getType() == type; });
}

bool BikeBattleActionQueue::hasSameCategoryItemSkillComponentAction(
    const std::shared_ptr<SkillComponentMaster>& component) const
{
    // True means that an unfinished effect rules the item out. Effects of other players count too,
    // unlike in the checks above.
    return hasUnfinishedEffect(skillActions, [&](const auto&, const auto& queued) {
        return !SkillUtil::canExecuteItemSkills(queued.getType(), component->getType());
    });
}

void BikeBattleActionQueue::popDoneActions()
{
    popDone(nullptr);
}

void BikeBattleActionQueue::popDoneSpecifiedAction(Action action)
{
    // Null has to stop here, because popDone takes null to mean every done action. The parameter
    // is a copy, which keeps the action alive while it is taken out of its list.
    if (action)
        popDone(action.get());
}

void BikeBattleActionQueue::popDone(const BikeBattleAction* only)
{
    for (Actions* actions : { &enemyDeadActions, &skillActions, &attackActions, &enemyActions }) {
        // The test also does the counting, so it must run just once for each action. A specified
        // action stays where it is if it isn't DONE yet.
        battleLog::removeIf(*actions, BikeLogTag::ACTION_DONE, [&](const BikeBattleAction& action) {
            const bool goes = action.getActionState() == DONE && (!only || &action == only);
            if (goes)
                countFinished(action);
            return goes;
        });
    }
}

void BikeBattleActionQueue::countFinished(const BikeBattleAction& action)
{
    // Counts on the first effect alone, so an attack or skill with three effects counts once, and
    // its cut-in or summon not at all.
    if (!action.isEffect() || action.getSubjectSkillComponentIndex() != 0)
        return;

    if (action.getActionType() == UNIT_NORMAL_ATTACK) {
        ++normalAttackCount;
        // Adds up the chain counts without dividing: attacks with chains of 10 and 20 leave 30
        // here and 2 in normalAttackCount.
        averageChainOnAttack += static_cast<float>(action.getChainCount());
    } else if (action.getSkill() && !action.isRemoteSkill()) {
        BikeState::getInstance()->pushUsedSkillList(action.getSkill()->getID());
    }
}

void BikeBattleActionQueue::popEnemyRegenAction()
{
    std::erase_if(enemyActions, [](const Action& action) { return action->getActionType() == ENEMY_RECEIVED_REGEN; });
}

// Empties the whole enemy list, so waiting counters, regen, lightning damage and phase changes go
// along with the attacks.
void BikeBattleActionQueue::clearAllEnemyAttackActions()
{
    dropAll(enemyActions);
}

void BikeBattleActionQueue::clearAllEnemyActions()
{
    clearAllEnemyAttackActions();
    dropAll(enemyDeadActions);
}

// `oldUnit` is taken by value on purpose for the loop: a reference to one action's subject would
// change with the first replacement, and later actions would no longer match.
void BikeBattleActionQueue::replaceSubjectUnit(
    std::shared_ptr<BikeUnit> oldUnit, const std::shared_ptr<BikeUnit>& newUnit)
{
    for (const Actions* actions : { &skillActions, &attackActions }) {
        for (const auto& action : *actions) {
            // An action that is already playing keeps its unit, and so does one that belongs to a
            // transformation.
            if (action->getActionState() == NOT_STARTED && action->getSubjectUnit() == oldUnit
                && !action->getIsTransformation())
                action->replaceSubjectUnitTo(newUnit);
        }
    }
}

// Saving and loading both go through here, so the keys can't drift apart; a new counter needs only
// a line here.
void BikeBattleActionQueue::visitSavedFields(auto& queue, auto visit)
{
    visit("normal_attack_count", queue.normalAttackCount);
    visit("average_chain_on_attack", queue.averageChainOnAttack);
    visit("skill_use_count", queue.skillUseCount);
    visit("invokedSkillMasterIds", queue.invokedSkillMasterIds);
}

void BikeBattleActionQueue::saveToJson(json_t* run) const
{
    // All lists go into one flat array that doesn't name them; loading sorts the actions again by
    // type, and the order within a list comes from the order here.
    const JsonPtr saved = json::array();
    for (const Actions* actions : { &enemyDeadActions, &skillActions, &attackActions, &enemyActions }) {
        for (const auto& action : *actions)
            json::append(saved, action->toJson());
    }
    json::set(run, "actionQueue", saved);
    visitSavedFields(*this, FieldWriter{ json::share(run) });
}

void BikeBattleActionQueue::loadFromJson(json_t* run)
{
    initialize();

    const BikeState* state = BikeState::getInstance();
    const JsonFields saved(run);
    // Each saved action looks up its subject among the state's units, afs and current enemy, so
    // these must be restored first. What no longer finds its subject or effect is left out.
    for (json_t* listed : json::items(saved.value("actionQueue"))) {
        auto action =
            std::make_shared<BikeBattleAction>(listed, state->getUnits(), state->getAfs(), state->getCurrentEnemy());
        if (canBePlayed(*action))
            getListFor(*action).push_back(action);
    }
    visitSavedFields(*this, FieldReader{ saved });
}

Actions& BikeBattleActionQueue::getListFor(const BikeBattleAction& restored)
{
    switch (restored.getActionType()) {
    case MIRU_SUMMON:
    case UNIT_NORMAL_ATTACK: return attackActions;
    case ENEMY_ATTACK:
    case ENEMY_COUNTER_ATTACK: return enemyActions;
    case ENEMY_POISON_DEAD: return enemyDeadActions;
    default: return skillActions;
    }
}

}
