#include "tests/support/BattleLoop.h"

#include "game/battle/rules/BikeQuest.h"
#include "game/battle/rules/actions/BikeBattleAction.h"
#include "game/battle/rules/buffs/BikeFieldBuff.h"
#include "game/battle/rules/buffs/BikeSkillLockBuff.h"
#include "game/battle/rules/enemy/BikeEnemy.h"
#include "game/battle/rules/party/BikeUnit.h"
#include "game/master/enemies/EnemySkillMaster.h"
#include "game/master/owned/Unit2.h"
#include "game/master/skills/SkillMaster.h"
#include "game/master/units/UnitTransformationMaster.h"

#include <fmt/format.h>

namespace support {

using namespace korvan;

namespace {

constexpr int SPHERES_PER_CHAIN = 10;
constexpr int CRITICAL_PERCENT = 10;

int levelOf(const std::shared_ptr<BikeUnit>& unit)
{
    return unit ? unit->getUnit()->getSkillLevel() : 1;
}

}

BattleLoop::Outcome BattleLoop::play(float seconds)
{
    Outcome outcome = RUNNING;
    for (int left = saturatingInt(seconds * 60); left > 0 && outcome == RUNNING; --left)
        outcome = step();
    return outcome;
}

BattleLoop::Outcome BattleLoop::step()
{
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

    if (const auto action = state.getActionQueue().getNextPlayableAction()) {
        action->applyChainCount();
        action->refreshUnitAndAfSkill();
        perform(*action);
        action->setActionState(BikeBattleActionState::DONE);
        state.getActionQueue().popDoneActions();
        played.push_back(fmt::format("{} {} {} {}", static_cast<int>(action->getActionType()),
            action->getSubjectUnit() ? action->getSubjectUnit()->getIndex() : -1, saturatingInt(state.getHp()),
            state.getCurrentEnemy()->getHp()));
    }
    return RUNNING;
}

void BattleLoop::meetNextEnemy()
{
    if (!state.enemyIsAlive()) {
        if (state.getBattleCount() >= 0)
            soulGauge.addCountByEnemyDead();
        state.prepareNextBattle(false);
    } else if (state.getCurrentEnemy()->getHp() < 1) {
        state.getActionQueue().clearAllEnemyActions();
        state.updateEnemyByHpPhase();
    }
}

// The five elements and a heal sphere, by turns.
void BattleLoop::ride()
{
    if (framesPerSphere == 0 || ++frames % framesPerSphere != 0)
        return;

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
        if (state.existsSameUnitAction(unit))
            continue;

        if (state.isReadyToTransform() && unit->getUnit()->getCanTransform()) {
            soulGauge.pushTransformationToQueue();
            state.getActionQueue().pushTransformationAction(unit);
        } else if (unit->getSkillWait() == 0 && unit->getRemainingSkillCount() != 0
            && state.canExecSkill(unit, unit->getSkill(), levelOf(unit))) {
            soulGauge.addCountByPlayerSkill(unit);
            state.getActionQueue().pushSpSkillAction(unit);
        }
    }
}

void BattleLoop::perform(Action& action)
{
    switch (action.getActionType()) {
    case BattleActionType::UNIT_TRANSFORMATION: return transform(action);
    case BattleActionType::ENEMY_COUNTER_ATTACK: return hitParty(action);
    case BattleActionType::ENEMY_ATTACK:
        performEnemySkill(action);
        action.getSubjectEnemy()->setActedAtLeastOnce(true);
        return action.getSubjectEnemy()->updateEnemySkill(state.getTimeLimit(), state.getTotalPlayLimitTime(), false);
    default:
        if (action.getSubjectSkillComponentMaster())
            performEffect(action);
    }
}

void BattleLoop::performEffect(const Action& action)
{
    const auto& unit = action.getSubjectUnit();
    const auto component = action.getSubjectSkillComponentMaster();
    if (action.getActionType() == BattleActionType::UNIT_NORMAL_ATTACK && action.getSubjectSkillComponentIndex() == 0) {
        unit->setActionGaugeValue(
            std::max(unit->getActionGaugeValue() - unit->getUnit()->getUnitMaster()->getAgility(), 0.f));
        unit->countDownSp();
    }

    if (component->getCategory() == SkillCategory::ATTACK)
        hitEnemy(action);
    else if (component->getCategory() == SkillCategory::HEAL)
        state.healPlayer(saturatingInt(state.calcUnitAndAfRecoverAndUpdate(unit, action.getSubjectAf(), component)), 0);
    else if (state.canExecSkillBeforeSetup(unit, component, levelOf(unit), action.getIsTransformation()))
        lay(action);
}

void BattleLoop::hitEnemy(const Action& action)
{
    const auto enemy = state.getCurrentEnemy();
    const auto component = action.getSubjectSkillComponentMaster();
    const bool isShielded = enemy->haveBuff(EnemySkillType::SHIELD);
    const bool isCritical =
        state.isAvailableCriticalSkill(component->getType()) && state.getRandomIntForBattle(0, 99) < CRITICAL_PERCENT;
    const int damage = state.calcUnitAndAfAttackDamageAndUpdate(
        action.getSubjectUnit(), action.getSubjectAf(), enemy, component, action.getChainCount(), false, isCritical);
    soulGauge.addCountByNormalAttack(isCritical);
    if (isShielded)
        return;

    state.dealsDamageToEnemy(damage, false, 0);
    state.addTotalDamage(damage);
    state.setMaxDamage(std::max(state.getMaxDamage(), damage));
    state.setBeforeEnemyDamage(static_cast<float>(damage));
    if (enemy->getHp() > 0 && enemy->haveBuff(EnemySkillType::COUNTER_ATTACK))
        state.getActionQueue().pushEnemyCounterAttack(enemy);
}

void BattleLoop::lay(const Action& action)
{
    const auto& unit = action.getSubjectUnit();
    const auto component = action.getSubjectSkillComponentMaster();
    const int index = unit ? unit->getIndex() : -1;
    const auto buff = BikeBuff::createBikeBuffByUnit(index, component, levelOf(unit), -1, false, true, false);

    if (component->getCategory() == SkillCategory::BUFF)
        state.addBuff(buff);
    else if (component->getCategory() == SkillCategory::DEBUFF)
        state.getCurrentEnemy()->addBuff(buff);
    else
        state.addFieldBuff(BikeFieldBuff::create(component, levelOf(unit), -1, index));
}

void BattleLoop::transform(const Action& action)
{
    const auto from = action.getSubjectUnit();
    const bool begins = action.getIsTransformation();
    const auto& forms = state.getAfterTransformationUnits();
    const auto into =
        begins ? *std::ranges::find(forms, from->getIndex(), &BikeUnit::getIndex) : from->getBeforeTransformationUnit();
    const int seconds = begins ? from->getUnit()->getUnitTransformationMaster()->getPeriodTime() : 0;

    state.replaceUnit(into);
    state.getActionQueue().replaceSubjectUnit(from, into);
    state.setTransformedUnitIndex(begins ? into->getIndex() : -1);
    state.setTransformationSecond(seconds);
    state.setTransformationRemainSecond(static_cast<float>(seconds));
    begins ? soulGauge.execTransformation() : soulGauge.returnToBeforeTransformation();
}

void BattleLoop::performEnemySkill(const Action& action)
{
    const auto& enemy = action.getSubjectEnemy();
    const auto& skill = action.getEnemySkill();
    const EnemySkillType type = skill->getType();

    if (type < EnemySkillType::HEAL_NORMAL || SkillUtil::isPenetrationSkill(type)) {
        hitParty(action);
    } else if (SkillUtil::isFieldBuffSkill(type)) {
        state.addFieldBuff(BikeFieldBuff::create(skill));
    } else if (type == EnemySkillType::SKILL_LOCK) {
        state.addBuff(BikeSkillLockBuff::createBikeBuffByEnemy(skill, enemy));
    } else if (const auto buff = BikeBuff::createBikeBuffByEnemy(skill, enemy); !buff->isExpired()) {
        buff->getBuffType() == BuffType::DEBUFF ? state.addBuff(buff) : enemy->addBuff(buff);
        if (type == EnemySkillType::MAX_HP_LIMIT)
            state.updateLimitedMaxHp(buff);
    }
}

void BattleLoop::hitParty(const Action& action)
{
    const auto& enemy = action.getSubjectEnemy();
    const int damage =
        state.calcEnemyAttackDamageAndUpdate(enemy, action.getEnemySkill(), action.getChainCount(), false, false, false,
            action.getIsCounterAttack(), action.getCounterDamageType(), action.getCounterDamageValue());

    const float left = state.getHp() - static_cast<float>(damage);
    state.setHp(left >= 1 ? left : state.remainLastLeaf(enemy, action.getChainCount()) ? 1 : 0);
    if (damage > 0)
        state.setDamageRecieved(true);
}

}
