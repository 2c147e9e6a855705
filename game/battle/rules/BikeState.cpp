/*
 * Sets up, saves, resumes and advances the run of a quest. initializeQuest or loadFromSnapshot
 * clears the old state before bringing in a quest; updateBikeState then moves the run by frames,
 * turning their time into one-second steps for the effects and the enemy's wait. Attacks earned by
 * spheres or by a finished wait go into actionQueue instead of being carried out here. Damage to
 * the enemy passes through dealsDamageToEnemy, which feeds the score and tells a shared room of a
 * death, and prepareNextBattle then moves on. Methods that dereference getQuest(), such as
 * addDamageByFalling, need a loaded quest.
 */
#include "game/battle/rules/BikeState.h"

#include "game/base/LazyJSON.h"
#include "game/base/callIfSet.h"
#include "game/battle/room/PhotonManager.h"
#include "game/battle/rules/BikeQuest.h"
#include "game/battle/rules/BikeScore.h"
#include "game/battle/rules/buffs/buffLists.h"
#include "game/battle/rules/decks/DeckInfoUtil.h"
#include "game/battle/rules/enemy/BikeEnemy.h"
#include "game/battle/rules/formulas/BikeDamageCalculator.h"
#include "game/battle/rules/formulas/BikeSphereCalculator.h"
#include "game/battle/rules/formulas/hpBarPercent.h"
#include "game/battle/rules/party/BikeLeaderSkillComponent.h"
#include "game/battle/rules/party/BikeUnit.h"
#include "game/battle/rules/run/savedRun.h"
#include "game/battle/rules/state/battleLog.h"
#include "game/master/enemies/EnemySkillMaster.h"
#include "game/master/owned/Unit2.h"
#include "game/master/quests/QuestMaster.h"
#include "game/master/skills/SkillMaster.h"
#include "game/master/story/ScenarioMaster.h"
#include "game/userdata/decks/Deck.h"
#include "game/userdata/raids/raidScoreOf.h"
#include "game/userdata/settings/UserSettings.h"
#include "game/userdata/units/scriptedUnitRow.h"

#include <cmath>
#include <random>
#include <span>

namespace korvan {

namespace {

using Enemy = BikeState::Enemy;
using Spheres = BikeSphereCalculator;

// Counted down by updateEnemyActionCount, so it runs in seconds in which the enemy may act, not in
// plain clock time.
constexpr float SECONDS_OF_GRACE_AFTER_A_CONTINUE = 10;

// retryQuest removes these kinds one by one. Effects of other kinds stay on the party through a
// continue, so a new ailment that should end there has to be added here.
constexpr EnemySkillType CURED_BY_A_CONTINUE[] = { EnemySkillType::BLIND, EnemySkillType::POISON,
    EnemySkillType::DEATH_TIMER, EnemySkillType::CHAIN_LOCK, EnemySkillType::DEBUFF_ATTACK,
    EnemySkillType::DEBUFF_DAMAGE_UP, EnemySkillType::DEBUFF_HEAL, EnemySkillType::MAX_HP_LIMIT,
    EnemySkillType::SKILL_LOCK };

// Assigns a default-built value to each named base part. Parts that aren't named keep their
// values, so the caller's list decides what survives.
template <class... Parts>
void reset(BikeState& run)
{
    ((static_cast<Parts&>(run) = Parts()), ...);
}

// At most one second passes in a frame; the rest carries over.
bool takeSecond(float& timer)
{
    // A timer at exactly 1 still waits for the next frame. After a long frame the seconds are paid
    // out one per call: 2.5 gives true and leaves 1.5, then true and 0.5, then false.
    if (timer <= 1)
        return false;

    timer -= 1;
    return true;
}

void age(const BikeBuffs& buffs, float seconds)
{
    for (const auto& buff : buffs)
        buff->update(seconds);
}

// Gauges are kept in whole tenths.
float addToGauge(float gauge, float gain)
{
    // Both amounts become counts of tenths before they are added, so small float errors don't pile
    // up: gauge 1.5 and gain 0.5 are 15 + 5 = 20 tenths, or 2.0. The sum is 64 bits wide because
    // two saturated ints could overflow an int.
    return static_cast<float>(int64_t(saturatingInt(gain * 10)) + saturatingInt(gauge * 10)) / 10;
}

int hpAfterDamage(const BikeEnemy& enemy, int damage)
{
    // Subtracts as double, so extreme values can't overflow an int on the way. A hit larger than
    // the HP ends at 0: 50 HP less 80 is -30, which becomes 0.
    return std::max(saturatingInt(static_cast<double>(enemy.getHp()) - damage), 0);
}

void logHit(int damage)
{
    if (!battleLog::isOn())
        return;

    BikeLoggerManager::getInstance()->appendTempBikeLogData(BikeLogTag::ENEMY_HIT, std::to_string(damage));
    BikeLoggerManager::getInstance()->pushTempBikeLogData(BikeLogTag::ENEMY_HIT);
}

}

BikeState* BikeState::getInstance()
{
    // Built on the first call and not deleted, so no destructor runs at exit while others may
    // still hold the pointer.
    static auto* instance = new BikeState;
    return instance;
}

void BikeState::resetRun()
{
    // LastingNotes is missing from this list on purpose of its role: it outlives a run. A new
    // state part must be added here, or its values leak into the next quest.
    reset<QuestProgress, Party, SoulGauge, BikePowers, RunClocks, RunTally, RunRoom, SavedStageParts, SceneNotes>(
        *this);
    buffSecondTimer = 0;
    enemySecondTimer = 0;
    actionQueue.initialize();
    // With a fixed seed each reset starts the same sequence again; without one the device supplies
    // a new seed.
    random = BattleRandom(fixedSeed ? *fixedSeed : std::random_device()());
}

void BikeState::fixRandomSeed(uint32_t seed)
{
    fixedSeed = seed;
    random = BattleRandom(seed);
}

bool BikeState::initializeQuest(std::shared_ptr<BikeQuest> newQuest, bool isTrainingMode)
{
    // The reset has to come before loadQuest, since it clears QuestProgress too. When no quest
    // results, the state stays cleared; when the deck fails, the quest is already loaded, so a
    // caller must not take false to mean that nothing changed.
    resetRun();
    loadQuest(std::move(newQuest));
    if (!getQuest())
        return false;

    setEnableNotFriendLeaderSkill(
        DeckInfoUtil::enablesStrangersLeaderSkill(ScenarioMaster::get(getQuest()->getScenarioId())));
    setIsTrainingMode(isTrainingMode);
    if (!loadDeck(false))
        return false;

    setupMaxChainLimitCount();
    startScore(*this);
    if (isDeathParty())
        loadDeathPartyLapTimes();
    return true;
}

bool BikeState::prepareNextBattle(bool isReentry)
{
    if (const Enemy enemy = getCurrentEnemy()) {
        // An enemy with HP or a further HP phase blocks the move, unless the room has declared it
        // dead, because this player's copy may still show HP. On a reentry to a multiplay quest a
        // current enemy blocks it in any case, even a beaten one.
        const bool stands = enemy->getHp() >= 1 || existsNextHpPhase();
        if ((stands && !(isSharedRun() && getIsForceEnemyDead())) || (isReentry && isMultiplayQuest()))
            return false;
        actionQueue.clearAllEnemyActions();
        // In a room, this player may have been waiting for the others with one of them. What replaces a strike within a
        // battle goes on with its wait.
        setIsWaitingEnemyAttack(false);
        setWaitingEnemyAttackTime(0);
    }
    // When there is no next enemy, the totals below keep their old values, though the enemy
    // actions have already been cleared.
    if (!moveToNextEnemy())
        return false;

    int64_t coins = 0;
    int units = 0;
    // Recounts from the first enemy instead of adding to the old totals, so a repeated call can't
    // count an enemy twice. With a battle count of 2 and enemies worth 100 and 250, the total is
    // 350. The battle count must not exceed the number of enemies, as first() requires.
    for (const Enemy& beaten : std::span(getQuest()->getEnemies()).first(getBattleCount())) {
        coins += beaten->getSc1();
        units += beaten->getDropUnitMasterId().empty() ? 0 : 1;
    }
    // Summed in 64 bits and capped here, so a huge total stops at INT_MAX instead of wrapping to a
    // negative number.
    setSc1(static_cast<int>(std::min<int64_t>(coins, INT_MAX)));
    setUnitNum(units);
    return true;
}

void BikeState::retryQuest(bool countGiven, int continueCount)
{
    // A given count replaces the stored one; otherwise the stored one goes up by one, from 2 to 3
    // for instance.
    setContinueCount(countGiven ? continueCount : getContinueCount() + 1);
    recoverAll();

    if (const Enemy enemy = getCurrentEnemy()) {
        // An immediate skill gets neither a wait nor the grace time, so it strikes again soon
        // after the continue.
        const bool waits = !enemy->getIsCurrentSkillImmediate();
        const auto& skill = enemy->getCurrentSkill();
        // While this flag is set, updateEnemyActionCount returns early, so leaving it set would
        // keep the enemy from ever counting down to its next action.
        enemy->setIsExecutingSkill(false);
        // The wait starts anew from the skill's own length: a ratio of 0.5 and a skill wait of 8
        // give 4 seconds. Without a skill it is 0.
        enemy->setWait(waits && skill ? enemy->getWaitRatio() * static_cast<float>(skill->getWait()) : 0);
        if (waits)
            setEnemyWaitCountOnRetry(SECONDS_OF_GRACE_AFTER_A_CONTINUE);
    }

    // Strikes queued before the continue must not hit the party that has just recovered.
    actionQueue.clearAllEnemyActions();
    clearProhibitedSkills();
    reset<BikePowers>(*this);
    for (EnemySkillType type : CURED_BY_A_CONTINUE)
        removeBuff(type);
}

std::string BikeState::toString()
{
    return getQuest() ? json::dump(savedRun::describe(*this, random)) : "";
}

void BikeState::save()
{
    // The run is described at once, and the lambda holds that description rather than this object.
    // Only the conversion to text is put off.
    if (getQuest())
        AppData::getInstance()->putLater(
            getIdentifier(), [run = savedRun::describe(*this, random)] { return json::dump(run); });
}

bool BikeState::loadFromSnapshot()
{
    const JsonFields saved(json::parse(load()));
    if (!saved.getSource())
        return false;

    // The quest is built first but handed over after the reset, which would otherwise wipe it.
    // With no saved data the method has already returned, and the current run is untouched.
    auto quest = BikeQuest::createFromJson(saved.value("quest"));
    resetRun();
    loadQuest(std::move(quest));
    // restore runs only once a quest is there. It also gets the generator, which resetRun has just
    // reseeded.
    if (getQuest() && savedRun::restore(saved, *this, random))
        return true;

    // A failed restore may have filled some of the parts, so they are cleared again.
    resetRun();
    setSavedBikeSceneState(BikeSceneState::Unknown);
    return false;
}

bool BikeState::isProhibitedToBeResumedQuest()
{
    // Reads just the quest's id from the saved text, leaving the current run alone. Without an id
    // nothing is prohibited.
    const std::string questId = LazyJSON::getStringByPath(json::parse(load()).get(), "quest.questMasterId");
    return !questId.empty() && std::ranges::count(UserSettings::getProhibitedQuestIdList(), questId) > 0;
}

std::shared_ptr<Deck> BikeState::getMultiTutorialDeck()
{
    const JsonPtr kinds =
        json::object({ { "leader", "89" }, { "unit1", "6" }, { "unit2", "16" }, { "unit3", "26" }, { "unit4", "31" } });
    return std::make_shared<Deck>(kinds.get());
}

JsonPtr BikeState::getMultiTutorialUnitJson(int index, const std::string& unitMasterId, int level, int skillLevel)
{
    return scriptedUnitRow(index, unitMasterId, level, skillLevel);
}

std::vector<std::string> BikeState::getWaitSkillMasterIds() const
{
    // Collects the skills whose wait has run out and that may run now, not those still waiting.
    // Ids follow the order of the units, and two units with the same skill list it twice.
    std::vector<std::string> ids;
    for (const Unit& unit : getUnits()) {
        const auto& skill = unit->getSkill();
        if (skill && unit->getSkillWait() <= 0 && canExecSkill(unit, skill, unit->getUnit()->getSkillLevel()))
            ids.push_back(skill->getID());
    }
    return ids;
}

void BikeState::setUpLeaderSkillList()
{
    // Needs a loaded quest. Whatever is derived from the leader skills, such as the chain limit
    // and max HP, has to be worked out again after this; replaceUnit does so.
    collectLeaderSkills(*getQuest());
    changeVoices();
}

void BikeState::setupMaxChainLimitCount()
{
    // An empty optional compares below any number, so the first limit found is taken even if it is
    // lower than NORMAL_CHAIN_LIMIT. Starting from the normal limit instead would make lowering it
    // impossible.
    std::optional<int> limit;
    for (const auto& component : getLeaderSkillComponentList())
        if (component->getType() == LeaderSkillType::CHANGE_CHAIN_LIMIT)
            limit = std::max(limit, std::optional(saturatingInt(component->getMaster()->getValue())));

    setMaxChainLimitCount(limit.value_or(NORMAL_CHAIN_LIMIT));
    // A chain that was allowed under the old limit is pulled down to the new one.
    if (getChain() > getMaxChainLimitCount())
        setChain(getMaxChainLimitCount());
}

void BikeState::replaceUnit(Unit unit)
{
    // The order matters: the leader skills are collected from the new party, and the chain limit
    // and max HP are then read from that list.
    seatUnit(std::move(unit));
    setUpLeaderSkillList();
    setupMaxChainLimitCount();
    setMaxHp(BikeDamageCalculator::calcMaxHp(getUnits(), getAfs(), getLeaderSkillComponentList()));
}

void BikeState::addSphere(Element element, float strength)
{
    // A refused sphere does nothing at all: no healing, no charge and no count.
    if (!Spheres::canGetSphere(getHp()))
        return;

    const auto& leaderSkills = getLeaderSkillComponentList();
    // A heal sphere passes through this step and the next, so it can heal twice. A damage sphere
    // skips both.
    if (element != Element::DAMAGE)
        regenerate(
            saturatingInt(Spheres::calcHealValueBySkillAndAbility(leaderSkills, getUnits(), getStanding(), element)));
    if (element == Element::HEAL)
        regenerate(saturatingInt(
            Spheres::calcHealValueByHealSphere(leaderSkills, getUnits(), getBuffs(), getAfs(), getStanding())));
    if (element == Element::DAMAGE && enemyIsAlive())
        setHp(getHp() - Spheres::calcDamageFromSphere(getMaxHp(), getHp()));

    for (const Unit& unit : getUnits()) {
        const float gauge =
            addToGauge(unit->getActionGaugeValue(), Spheres::calcAdditionalActionGauge(unit, element, strength));
        // The new gauge is tested while the unit still holds the old one; it is stored only
        // afterwards. Queueing an attack doesn't empty the gauge here.
        if (Spheres::isActionGaugeOverLimitCount(unit, gauge))
            actionQueue.pushNormalAttack(unit);
        unit->setActionGaugeValue(gauge);
    }
    countSpheres(element, 1);
}

void BikeState::setChain(int chain)
{
    // The score hears of a chain only when changeChain returns true, and a run may have no score
    // object.
    if (changeChain(chain) && getBikeScore())
        getBikeScore()->setMaxChain(chain);
}

float BikeState::calcHpBarValue(int hp, float barWidth) const
{
    return hpBarPercent(hp, getMaxHp(), isMultiplayQuest() ? SLIVER_IN_A_ROOM : SLIVER, barWidth);
}

void BikeState::updateBikeState(float seconds, float playSeconds, bool enemyMayAct)
{
    // The player can do nothing before a first strike, so that time isn't held against them.
    const Enemy enemy = getCurrentEnemy();
    if (!enemy || !enemy->getIsCurrentSkillImmediate()) {
        updateRecordingTimerFromLoseMultiplay(playSeconds);
        setTotalPlayLimitTime(getTotalPlayLimitTime() + playSeconds);
    }
    // Comes after the clocks have moved, so the time shown belongs to this frame.
    updateRemainingTime();

    // Effects age before the clean-up, so the clean-up works with this frame's times.
    ageEffects(seconds);
    clearExpiredBikeBuffs();
    if (enemy && !enemy->getAnimating())
        age(enemy->getBuffs(), seconds);

    // Two timers, because restartEnemySecond sets the enemy's back alone and a raid pause moves
    // only the other.
    buffSecondTimer += seconds;
    enemySecondTimer += seconds;
    if (takeSecond(buffSecondTimer)) {
        updateBuffsBySecond();
        updateLeaderSkill();
        updateAbility();
    }
    // takeSecond stands first so that the second is spent even when the enemy may not act.
    // Otherwise the seconds would pile up and be paid out frame after frame once it may.
    if (takeSecond(enemySecondTimer) && enemyMayAct)
        updateEnemyActionCount();
}

// The boss is everybody's, so what is on it doesn't pause with one player.
void BikeState::updateBikeStateRaidPause(float seconds)
{
    const Enemy enemy = getCurrentEnemy();
    if (enemy)
        age(enemy->getBuffs(), seconds);

    buffSecondTimer += seconds;
    // The second is used up with or without an enemy, so none are stored for the next one.
    if (takeSecond(buffSecondTimer) && enemy)
        enemy->updateBuffBySecond();
}

void BikeState::updateRemainingTime()
{
    const int limit = getTimeLimit();
    // A limit of 0 means no limit, and the remaining time is left as it was.
    if (limit == 0)
        return;

    // Worked out in whole hundredths so that the three parts agree. A limit of 180 with 54.5
    // seconds played leaves 12550, shown as 2 minutes, 5 seconds and 50 hundredths. Past the limit
    // it stays at 0.
    const int hundredths = std::max(saturatingInt((limit - getTotalPlayLimitTime()) * 100), 0);
    setTotalRemainMinutes(hundredths / 6000);
    setTotalRemainSeconds(hundredths / 100 % 60);
    setTotalRemainCentiSeconds(hundredths % 100);
}

void BikeState::updateBuffsBySecond()
{
    updateBikeBuffsBySecond();
    if (const Enemy enemy = getCurrentEnemy(); enemy && !enemy->getAnimating())
        enemy->updateBuffBySecond();
}

void BikeState::updateBikeBuffsBySecond()
{
    if (const auto timer = takeFinishedDeathTimer())
        callIfSet(getDeathTimerFinishedCallback(), timer);

    // The poison's callback may change the list.
    int secondsToLive = 0;
    for (const auto& buff : BikeBuffs(getBuffs())) {
        // Rounded up, so 2.3 seconds show as 3 and 0 isn't shown early. With several timers, the
        // last in the list counts.
        if (buff->is(EnemySkillType::DEATH_TIMER))
            secondsToLive = saturatingInt(std::ceil(buff->getExpiration()));
        // HP is read anew for each poison, so once one has taken the last HP the others do
        // nothing.
        if (buff->is(EnemySkillType::POISON) && getHp() > 0)
            sufferPoison(*buff);
    }
    // Called each second even without a death timer, with 0, which lets a display put its counter
    // away.
    callIfSet(getDeathTimerUpdatedCallback(), secondsToLive);
}

void BikeState::sufferPoison(const BikeBuff& poison)
{
    // The rest is cut to whole HP and stops at 0: 100.5 less 30 is 70.5, which becomes 70. The
    // comparison below must come before setHp, or no loss would be seen.
    const float left = std::max(0.f, std::trunc(getHp() - calcPoisonDamage(poison)));
    if (left < getHp())
        noteDamageReceived();
    setHp(left);
    callIfSet(getPoisonProgressionCallback());
}

void BikeState::addDamageByFalling()
{
    // A fall is noted as damage whatever the amount; a collision is noted only when something is
    // left after the cut.
    countFall();
    noteDamageReceived();
    sufferTrap(calcTrapDamage(getQuest()->getQuestMaster()->getFbsQuest().fall_damage()));
}

void BikeState::addDamageByCollision(int trapDamage)
{
    countCollision();
    const int damage = calcTrapDamage(trapDamage);
    if (damage > 0)
        noteDamageReceived();
    sufferTrap(damage);
}

void BikeState::dealsDamageToEnemy(int damage, bool fromRemote, int phaseNum)
{
    // Another player's hit may belong to a phase that isn't the one played here. It then lowers
    // that phase's own enemy, without touching the score, the log or the room. A phase that can't
    // be found drops the hit. For local hits phaseNum isn't looked at.
    if (getIsChangeHpPhaseEnemy() && fromRemote && phaseNum != getPhaseNum()) {
        if (const Enemy other = findPhaseEnemy(phaseNum))
            other->setHp(hpAfterDamage(*other, damage));
        return;
    }

    const Enemy enemy = getCurrentEnemy();
    // Hits on a beaten enemy end here, so its death isn't shared again by later ones.
    if (!enemy || enemy->getHp() < 1)
        return;

    const int before = enemy->getHp();
    const int after = hpAfterDamage(*enemy, damage);
    if (getBikeScore())
        getBikeScore()->updateEnemyHp(static_cast<float>(before), static_cast<float>(after));
    // Counts the HP really lost, and only for this player's hits: 100 damage to an enemy with 30
    // HP scores as 30. The log below still gets the full 100.
    if (isRaidQuest() && !fromRemote && after < before)
        setRaidScore(getRaidScore() + raidScoreOf(before - after));
    enemy->setHp(after); // the HUD's EnemyDisplay sees it in its next frame
    logHit(damage);

    // Runs for remote hits too, since such a hit can also empty the enemy on this side.
    if (after < 1 && isSharedRun())
        shareEnemyDeath();
}

void BikeState::endEnemyInRoom()
{
    // With another HP phase to come, both flags are set to false, so prepareNextBattle doesn't
    // skip the enemy and a continue isn't ruled out.
    const bool isBeaten = !existsNextHpPhase();
    actionQueue.pushEnemyPoisonDeadAction();
    setIsForceEnemyDead(isBeaten);
    setCanNotContinueMultiplay(isBeaten);
}

void BikeState::shareEnemyDeath()
{
    endEnemyInRoom();
    PhotonManager::getInstance()->sendEnemyDead(getBattleCount(), getPhaseNum());
}

void BikeState::reportDamageToRoom(SentDamageInfo report)
{
    // Call it after dealsDamageToEnemy, which raises the raid score that is read below.
    if (!isSharedRun())
        return;

    report.battleCount = getBattleCount();
    report.raidScore = getRaidScore();
    report.phaseNum = getPhaseNum();
    sendAndKeep(std::move(report));
}

void BikeState::reportHealToRoom(int heal)
{
    if (isSharedRun())
        sendAndKeep(SentHealInfo{ heal });
}

void BikeState::updateEnemyActionCount()
{
    // After a continue the enemy holds still for a while.
    setEnemyWaitCountOnRetry(std::max(getEnemyWaitCountOnRetry() - 1, -1.f));
    // Starting from 10, the first nine calls leave 9 down to 1 and stop here; the tenth leaves 0
    // and goes on.
    if (getEnemyWaitCountOnRetry() > 0)
        return;

    const Enemy enemy = getCurrentEnemy();
    if (!enemy || enemy->getIsExecutingSkill() || enemy->getHp() < 1 || !enemyIsAlive() || getHp() <= 0)
        return;
    // Once the time limit's countdown shows, ordinary skills stop waiting and are held; an
    // immediate one still goes ahead.
    if (!enemy->getIsCurrentSkillImmediate() && shouldShowTimeLimitCountDown())
        return;

    // A flow that had no skill to give may have one at a lower HP.
    if (!enemy->getCurrentSkill())
        return enemy->updateEnemySkill(getTimeLimit(), getTotalPlayLimitTime(), false);

    // The slow ratio is how much wait passes in a second: with a wait of 2, a ratio of 1 takes two
    // seconds and 0.5 takes four.
    enemy->setWait(std::max(enemy->getWait() - enemy->getSlowRatio(), 0.f));
    if (enemy->getWait() > 0)
        return;

    if (enemy->getIsCurrentSkillInterrupt())
        actionQueue.pushEnemyInterruption(enemy);
    else
        actionQueue.pushEnemyAttack(enemy);
    // Blocks this method until the flag is cleared, or the same skill would be queued again every
    // second.
    enemy->setIsExecutingSkill(true);
}

void BikeState::changeEnemySkillFlowToCloseMode()
{
    // What is queued was chosen under the old flow, so it is dropped after the switch. The reset
    // also frees an enemy that was carrying out a skill.
    if (const Enemy enemy = getCurrentEnemy())
        enemy->changeSkillFlowToCloseMode();
    resetEnemyActionQueue();
    actionQueue.clearAllEnemyActions();
}

void BikeState::changeEnemySkillFlowToDistanceMode()
{
    if (const Enemy enemy = getCurrentEnemy())
        enemy->changeSkillFlowToDistanceMode();
    resetEnemyActionQueue();
    actionQueue.clearAllEnemyActions();
}

void BikeState::resetEnemyActionQueue()
{
    // Without this the enemy would stay blocked, waiting for an attack that has just left the
    // queue. The wait itself isn't changed here.
    if (const Enemy enemy = getCurrentEnemy())
        enemy->setIsExecutingSkill(false);
    actionQueue.clearAllEnemyAttackActions();
}

bool BikeState::canExecSlowByBikePartsSkill() const
{
    // Refused while a slow is on the enemy or still in the queue, so that two don't overlap.
    return enemyIsAlive() && getHp() > 0 && !findFirst(measures::enemyBuffs(), ofKind(SkillComponentType::DEBUFF_SLOW))
        && !actionQueue.hasSameCategorySkillComponentAction(SkillComponentType::DEBUFF_SLOW);
}

int BikeState::getCurrentKnockBackDistance() const
{
    // An override of 0 counts too, since only its presence is tested. The quest's own value is
    // fetched in either case, so a quest must be loaded even with an override.
    return getKnockBackDistanceOverride().value_or(getQuest()->getQuestMaster()->getFbsQuest().knock_back_distance());
}

}
