/*
 * Plays a battle frame by frame without a screen. Each step lets time pass in the state, may add a
 * sphere and queue skills, and then takes at most one action from the state's queue. That action
 * is carried out by the rules for hits, skills and enemies, which change the shared state and the
 * soul gauge. Whatever an action sets off goes back into the queue for a later step, and `played`
 * keeps a line for each one carried out.
 */
#include "tests/support/BattleLoop.h"

#include "game/battle/rules/BikeQuest.h"
#include "game/battle/rules/actions/BikeBattleAction.h"
#include "game/battle/rules/actions/checkAction.h"
#include "game/battle/rules/enemy/BikeEnemy.h"
#include "game/battle/rules/hits/enemySkillRules.h"
#include "game/battle/rules/hits/hitRules.h"
#include "game/battle/rules/hits/skillRules.h"
#include "game/battle/rules/party/BikeUnit.h"
#include "game/battle/rules/party/changeForm.h"
#include "game/master/enemies/EnemySkillMaster.h"
#include "game/master/owned/Unit2.h"
#include "game/master/skills/SkillMaster.h"

#include <fmt/format.h>

namespace support {

using namespace korvan;

namespace {

constexpr int SPHERES_PER_CHAIN = 10;

int levelOf(const std::shared_ptr<BikeUnit>& unit)
{
    return unit ? unit->getUnit()->getSkillLevel() : 1;
}

}

// Takes 60 steps for each second and stops early at a win or a loss. RUNNING means that the time
// ran out. As step() judges at its start, a blow in the very last step isn't counted yet.
BattleLoop::Outcome BattleLoop::play(float seconds)
{
    Outcome outcome = RUNNING;
    for (int left = saturatingInt(seconds * 60); left > 0 && outcome == RUNNING; --left)
        outcome = step();
    return outcome;
}

BattleLoop::Outcome BattleLoop::step()
{
    // The loss is looked at first, so a party without HP loses even if the enemy is beaten too.
    if (state.getHp() < 1)
        return LOST;
    if (state.isClear())
        return WON;

    meetNextEnemy();
    ride();
    state.setRecordingTime(true);
    state.updateBikeState(FRAME, FRAME, true);
    soulGauge.update(FRAME);
    if (usesSkills)
        useSkills();

    playNext();
    return RUNNING;
}

// Returns false only when nothing can be played. An action that checkAction turns down still
// counts as a turn, though it is neither performed nor logged.
bool BattleLoop::playNext()
{
    const auto next = state.getActionQueue().getNextPlayableAction();
    if (!next)
        return false;

    next->applyChainCount();
    const auto action = checkAction(next, soulGauge).action;
    if (!action)
        return true;
    action->refreshUnitAndAfSkill();
    // Noted before the action, so that a blow on an enemy already dead doesn't fill the gauge
    // again. Death by poison counts even then.
    const bool mayKill = state.enemyIsAlive() || action->getActionType() == BattleActionType::ENEMY_POISON_DEAD;
    perform(*action);
    if (mayKill && !state.enemyIsAlive())
        soulGauge.addCountByEnemyDead();
    // Only done actions leave the queue, so the mark has to come before the pop.
    action->setActionState(BikeBattleActionState::DONE);
    state.getActionQueue().popDoneActions();
    // Type, unit, party HP and enemy HP, all after the action. A hit by the first unit that leaves
    // 1000 and 98600 ends in "0 1000 98600"; without a unit the index is -1.
    played.push_back(fmt::format("{} {} {} {}", static_cast<int>(action->getActionType()),
        action->getSubjectUnit() ? action->getSubjectUnit()->getIndex() : -1, saturatingInt(state.getHp()),
        state.getCurrentEnemy()->getHp()));
    return true;
}

void BattleLoop::meetNextEnemy()
{
    // An enemy that counts as alive without HP has another phase to come. Its queued actions are
    // cleared first, so that none of them is played in the new phase.
    if (!state.enemyIsAlive()) {
        state.prepareNextBattle(false);
    } else if (state.getCurrentEnemy()->getHp() < 1) {
        state.getActionQueue().clearAllEnemyActions();
        state.updateEnemyByHpPhase();
    }
}

// The five elements and a heal sphere, by turns.
void BattleLoop::ride()
{
    // Zero turns the spheres off and must be caught before the division.
    if (framesPerSphere == 0 || ++frames % framesPerSphere != 0)
        return;

    // With 30 frames a sphere, frame 30 gives Element(1) and frame 180 Element(0). The chain grows
    // at frame 300, with the tenth sphere; at its limit neither it nor the gauge gains.
    const int taken = frames / framesPerSphere;
    state.addSphere(Element(taken % 6), sphereStrength);
    if (taken % SPHERES_PER_CHAIN == 0 && state.getChain() < state.getMaxChainLimitCount()) {
        state.setChain(state.getChain() + 1);
        soulGauge.addCountByChainUp(1);
    }
}

void BattleLoop::useSkills()
{
    for (const auto& unit : state.getUnits()) {
        // Without this, a unit whose action is still waiting would queue another one in every
        // frame.
        if (state.existsSameUnitAction(unit))
            continue;

        // A transformation goes before the skill, and a unit queues only one of them in a step.
        if (state.isReadyToTransform() && unit->getUnit()->getCanTransform()) {
            soulGauge.pushTransformationToQueue();
            state.getActionQueue().pushTransformationAction(unit);
        } else if (unit->getSkillWait() == 0 && unit->getRemainingSkillCount() != 0
            && state.canExecSkill(unit, unit->getSkill(), levelOf(unit))) {
            state.getActionQueue().pushSpSkillAction(unit);
        }
    }
}

// Actions that are neither named here nor effects change nothing, but playNext still marks them as
// done.
void BattleLoop::perform(Action& action)
{
    switch (action.getActionType()) {
    case BattleActionType::MIRU_SUMMON: return state.setBeforeEnemyDamage(0);
    case BattleActionType::CUT_IN:
        state.setBeforeEnemyDamage(0);
        if (action.getSubjectUnit())
            soulGauge.addCountByPlayerSkill(action.getSubjectUnit());
        return;
    case BattleActionType::UNIT_TRANSFORMATION: return changeForm(action, soulGauge);
    case BattleActionType::ENEMY_ATTACK:
    case BattleActionType::ENEMY_COUNTER_ATTACK: return performEnemyAction(action);
    case BattleActionType::ENEMY_RECEIVED_LIGHTNING_DAMAGE: return landLightning(action);
    case BattleActionType::ENEMY_RECEIVED_REGEN: enemySkillRules::healByRegen(action); return;
    default:
        if (action.isEffect())
            performEffect(action);
    }
}

void BattleLoop::performEffect(const Action& action)
{
    const auto component = action.getSubjectSkillComponentMaster();
    // An attack of several components comes here once for each, and only the first spends the
    // gauge.
    if (action.getActionType() == BattleActionType::UNIT_NORMAL_ATTACK && action.getSubjectSkillComponentIndex() == 0)
        skillRules::spendActionGauge(*action.getSubjectUnit());

    switch (component->getCategory()) {
    case SkillCategory::ATTACK: return strike(action);
    case SkillCategory::HEAL: skillRules::healParty(action); return;
    case SkillCategory::RISK: skillRules::payWithHp(action); return;
    case SkillCategory::COUNTERACT: return skillRules::counteract(*component);
    case SkillCategory::BUFF: return skillRules::layBuffOnParty(action);
    case SkillCategory::DEBUFF:
        // A drawback that the skill lays on its own party can't be dodged, so no dodge is drawn
        // for it.
        if (SkillUtil::isSelfDemeritBuffSkill(component->getType()))
            skillRules::layBuffOnParty(action);
        else if (!hitRules::drawDodge(action))
            skillRules::layBuffOnEnemy(action, hitRules::isConverted(action));
        return;
    default: skillRules::layField(action);
    }
}

void BattleLoop::strike(const Action& action)
{
    const SkillEffectType effect = action.getSkillEffectType();
    if (effect == SkillEffectType::ATTACK_BARRAGE) {
        // The number of hits is drawn up once, before the first. The chance of a counter attack
        // comes once, after the last.
        for (int left = countBarrage(action); left > 0; --left)
            strikeOnce(action, HIT_OF_A_BARRAGE);
        skillRules::drawCounterAttack(state.getCurrentEnemy());
    } else if (effect == SkillEffectType::ATTACK_SEQUENTIAL && isTripled(action)) {
        for (const HitKind& kind : { FIRST_OF_THREE_HITS, LATER_OF_THREE_HITS, LATER_OF_THREE_HITS })
            strikeOnce(action, kind);
    } else {
        strikeOnce(action, SINGLE_HIT);
    }
}

void BattleLoop::strikeOnce(const Action& action, const HitKind& kind)
{
    // The shield is looked up anew for each hit, before it lands, so a series notices when an
    // earlier hit has ended it.
    Hit hit{ .isShielded = state.getCurrentEnemy()->haveBuff(EnemySkillType::SHIELD) };
    // A jump attack settles its critical hit before it sets out.
    const bool isLeap = action.getSkillEffectType() == SkillEffectType::JUMP_ATTACK;
    if (isLeap)
        hit.isCritical = hitRules::drawCritical(action);
    hit.isMiss = hitRules::drawMiss(action);
    if (!isLeap)
        hit.isCritical = hitRules::drawCritical(action);
    landHit(action, hit, kind, soulGauge);
}

// Lightning and regeneration are queued here and play as actions of their own later. A counter
// attack is taken as a normal attack whatever the enemy's current skill is.
void BattleLoop::performEnemyAction(const Action& action)
{
    const auto& enemy = action.getSubjectEnemy();
    const bool isCounter = action.getIsCounterAttack();
    if (enemy->haveBuff(SkillComponentType::DEBUFF_LIGHTNING))
        state.getActionQueue().pushEnemyReceivedLightningDamage(enemy);
    if (enemy->haveBuff(EnemySkillType::REGEN))
        state.getActionQueue().pushEnemyReceivedRegen(enemy);
    state.setCombo(0);

    const EnemySkillType type = isCounter ? EnemySkillType::ATTACK_NORMAL : action.getEnemySkill()->getType();
    // Relies on the order of the enum: types before HEAL_NORMAL are attacks. A type added on the
    // wrong side would be handled as the other sort.
    if (type < EnemySkillType::HEAL_NORMAL || SkillUtil::isPenetrationSkill(type)) {
        strikeParty(action);
    } else {
        // All other skills change buffs, and two of the healing types restore HP as well.
        enemySkillRules::changeBuffs(action);
        if (type == EnemySkillType::HEAL_FIX || type == EnemySkillType::HEAL_BY_MAX_HP)
            enemySkillRules::healBySkill(action);
        soulGauge.addCountByEnemySkill(action.getEnemySkill()->getWait(), false);
        enemy->updateEnemySkill(state.getTimeLimit(), state.getTotalPlayLimitTime(), false);
    }
    enemy->setActedAtLeastOnce(true);
}

void BattleLoop::strikeParty(const Action& action)
{
    // Blocker, miss and critical hit are drawn in this order; another order would change the
    // outcome under a fixed seed.
    Hit hit{ .isBlocked = hitRules::drawBlocker(action) != nullptr };
    hit.isMiss = hitRules::drawMiss(action);
    hit.isCritical = hitRules::drawCritical(action);
    enemySkillRules::landHit(action, hit, soulGauge);
    // A counter attack leaves the enemy's current skill as it is, since it didn't use it.
    if (!action.getIsCounterAttack())
        action.getSubjectEnemy()->updateEnemySkill(state.getTimeLimit(), state.getTotalPlayLimitTime(), false);
    // Comes after landHit, which works out the damage that is taken from the party here.
    enemySkillRules::hurtParty(action, hit.damage);
}

}
