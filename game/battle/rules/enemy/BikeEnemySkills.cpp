// Which skill an enemy uses next, and how long it waits for it.
#include "game/battle/rules/BikeState.h"
#include "game/battle/rules/buffs/buffLists.h"
#include "game/battle/rules/enemy/BikeEnemy.h"
#include "game/master/enemies/EnemyMaster.h"
#include "game/master/enemies/flow/EnemySkillFlow.h"
#include "game/master/row/JsonFields.h"

namespace korvan {

namespace {

// From a flow's row, or from where a saved one stood.
template <class Source>
std::shared_ptr<EnemySkillFlow> makeFlow(Source source)
{
    // The flow gets its weighted draw as a function, so it takes its random numbers from the
    // battle state without having to know it.
    auto draw = [](const std::vector<int>& weights) {
        return BikeState::getInstance()->getRandomIntForBattleWithDistribution(weights);
    };
    return std::make_shared<EnemySkillFlow>(std::move(source), draw);
}

}

void BikeEnemy::initializeEnemySkillFlow()
{
    enemySkillFlow = makeFlow(srcEnemy->getEnemySkillFlowMaster());
    if (auto close = srcEnemy->getCloseEnemySkillFlowMaster())
        enemySkillFlowCloseMode = makeFlow(std::move(close));
    // Both flows must exist before this choice. An enemy at distance 0 starts with the close flow
    // if it has one, and with the ordinary flow otherwise.
    configureSkillFlow(distance == 0 && enemySkillFlowCloseMode ? enemySkillFlowCloseMode : enemySkillFlow);
}

// A row that names no flow leaves the enemy its own.
void BikeEnemy::replaceSkillFlow(std::shared_ptr<EnemySkillFlowMaster> master)
{
    if (!master)
        return;
    // Only the ordinary flow is replaced. It becomes the active one even at distance 0, while the
    // close flow is kept for a later change.
    enemySkillFlow = makeFlow(std::move(master));
    configureSkillFlow(enemySkillFlow);
}

void BikeEnemy::restoreSkills(json_t* saved)
{
    const JsonFields fields(saved);
    enemySkillFlow = makeFlow(fields.value("skillFlow"));
    enemySkillFlowCloseMode = fields.has("skillFlowClose") ? makeFlow(fields.value("skillFlowClose")) : nullptr;
    const bool isClose = srcEnemy->getIsLongDistance() && distance == 0 && enemySkillFlowCloseMode;
    // The flow is set directly, because configureSkillFlow would also choose a skill and overwrite
    // the wait.
    activeSkillFlow = isClose ? enemySkillFlowCloseMode : enemySkillFlow;

    if (const std::string id = fields.text("interrupttedSkillMasterId"); !id.empty())
        interrupttedSkill = EnemySkillMaster::get(id);

    const std::string id = fields.text("currentSkillMasterId");
    if (id.empty())
        return;

    // The tables may have lost the skill since the run was saved.
    currentSkill = EnemySkillMaster::get(id);
    if (!currentSkill) {
        takeNextSkill(*activeSkillFlow, false);
        // The wait is worked out after the skill is taken, since getFullWait reads the new skill
        // and its immediate flag.
        wait = getFullWait();
    }
}

void BikeEnemy::takeNextSkill(EnemySkillFlow& flow, bool isInterruptCheck)
{
    // This must be asked before getNextSkill, which may use up the last first strike; asked
    // afterwards, that strike would no longer count as immediate.
    const bool isFirstStrike = flow.hasFirstStrikeSkillsRemaining();
    const EnemySkillQueueComponent next = flow.getNextSkill(hp, getMaxHp(), isInterruptCheck);
    currentSkill = next.skill;
    isCurrentSkillInterrupt = next.isInterrupt;
    isCurrentSkillImmediate = isFirstStrike && currentSkill;
}

// No skill or an immediate one means no wait. Otherwise a skill with a wait of 10 at a ratio of
// 1.5 waits 15.
float BikeEnemy::getFullWait() const
{
    return currentSkill && !isCurrentSkillImmediate ? currentSkill->getWait() * getWaitRatio() : 0;
}

void BikeEnemy::configureSkillFlow(const std::shared_ptr<EnemySkillFlow>& flow)
{
    // An interrupted skill goes first and nothing is taken from the flow. It isn't cleared here;
    // changeSkillFlow overwrites it afterwards.
    if (interrupttedSkill) {
        currentSkill = interrupttedSkill;
        isCurrentSkillImmediate = flow->hasFirstStrikeSkillsRemaining();
    } else {
        takeNextSkill(*flow, false);
    }
    wait = getFullWait();
    activeSkillFlow = flow;
}

// The skill that was waiting comes back with the next change.
void BikeEnemy::changeSkillFlow(const std::shared_ptr<EnemySkillFlow>& flow)
{
    if (!enemySkillFlowCloseMode)
        return;

    // The current skill is saved before configureSkillFlow replaces it, but stored only
    // afterwards, because that call still reads the skill left by the previous change. If A waits
    // and the flow gives B, A is stored; the next change brings A back and stores B.
    SharedEnemySkill waiting = currentSkill;
    configureSkillFlow(flow);
    interrupttedSkill = std::move(waiting);
}

void BikeEnemy::updateEnemySkill(int timeLimit, float totalPlayLimitTime, bool isInterruptCheck)
{
    // An immediate skill is followed by the next one without regard to the countdown; any other
    // stays until the countdown is over.
    if (!isCurrentSkillImmediate && BikeState::isCountingDown(timeLimit, totalPlayLimitTime))
        return;

    isExecutingSkill = false;
    takeNextSkill(*activeSkillFlow, isInterruptCheck);
    wait = getFullWait();
    // Here -1 means that no changed wait applies, and lengthenWait tests for exactly this value.
    changedWait = -1;
    if (isCurrentSkillImmediate)
        return;

    changeWaitRatio = getWaitRatio();
    // The exact comparison works for an enemy with neither delay nor haste, whose ratio is 1 + 1 -
    // 1.
    isWaitChanged = changeWaitRatio != 1;
    if (isWaitChanged)
        changedWait = wait;
    BikeState::getInstance()->restartEnemySecond();
}

void BikeEnemy::checkAndUpdateHpThresholdForInterrupt()
{
    // An interrupt skill that is already current isn't interrupted again, and hp is compared only
    // if the flow's next cycle is an interrupt.
    if (isCurrentSkillInterrupt || !activeSkillFlow->getIsNextCycleInterrupt()
        || !activeSkillFlow->checkHpThresholdForInterrupt(hp, getMaxHp()))
        return;

    BikeState* state = BikeState::getInstance();
    updateEnemySkill(state->getTimeLimit(), state->getTotalPlayLimitTime(), true);
    // updateEnemySkill returns before its own reset while the countdown runs, so the flag is
    // cleared here in either case.
    isExecutingSkill = false;

    // Another player may hit a phase that isn't fought here; the queued attacks aren't that one's.
    if (state->getCurrentEnemy().get() == this)
        state->getActionQueue().clearAllEnemyAttackActions();
    removeBuff(SkillComponentType::DEBUFF_SLOW);
}

// Delay and haste add their distances from 1 instead of being multiplied: 1.5 and 0.8 give 1.3. Of
// each kind only the last in the list counts, which is the one added latest.
float BikeEnemy::getWaitRatio() const
{
    const auto delay = findLast(buffs, inForce(SkillComponentType::DEBUFF_DELAY));
    const auto haste = findLast(buffs, inForce(EnemySkillType::HASTE));
    return (delay ? delay->getValue() : 1) + (haste ? haste->getValue() : 1) - 1;
}

// All slows in force are multiplied together, whereas the wait ratio takes just one delay and one
// haste.
float BikeEnemy::getSlowRatio() const
{
    return multiplyValues(buffs, inForce(SkillComponentType::DEBUFF_SLOW));
}

}
