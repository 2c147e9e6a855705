#include "game/battle/rules/BikeState.h"

#include "game/base/LazyJSON.h"
#include "game/battle/room/PhotonManager.h"
#include "game/battle/rules/BikeQuest.h"
#include "game/battle/rules/BikeScore.h"
#include "game/battle/rules/actions/canExecSkill.h"
#include "game/battle/rules/buffs/buffLists.h"
#include "game/battle/rules/decks/DeckInfoUtil.h"
#include "game/battle/rules/enemy/BikeEnemy.h"
#include "game/battle/rules/formulas/measures.h"
#include "game/battle/rules/formulas/skillConditions.h"
#include "game/battle/rules/hits/amounts.h"
#include "game/battle/rules/party/BikeUnit.h"
#include "game/battle/rules/run/loadParty.h"
#include "game/battle/rules/run/questReports.h"
#include "game/battle/rules/run/runMissions.h"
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

#include <random>
#include <span>

namespace korvan {

namespace {

using Enemy = BikeState::Enemy;

constexpr float SECONDS_OF_GRACE_AFTER_A_CONTINUE = 10;

constexpr EnemySkillType CURED_BY_A_CONTINUE[] = { EnemySkillType::BLIND, EnemySkillType::POISON,
    EnemySkillType::DEATH_TIMER, EnemySkillType::CHAIN_LOCK, EnemySkillType::DEBUFF_ATTACK,
    EnemySkillType::DEBUFF_DAMAGE_UP, EnemySkillType::DEBUFF_HEAL, EnemySkillType::MAX_HP_LIMIT,
    EnemySkillType::SKILL_LOCK };

template <class... Parts>
void reset(BikeState& run)
{
    ((static_cast<Parts&>(run) = Parts()), ...);
}

// At most one second passes in a frame; the rest carries over.
bool takeSecond(float& timer)
{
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

int hpAfterDamage(const BikeEnemy& enemy, int damage)
{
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
    static auto* instance = new BikeState;
    return instance;
}

void BikeState::resetRun()
{
    reset<QuestProgress, RunParty, PartyVitals, PartyEffects, SoulGauge, BikePowers, RunClocks, RunTally, RunRoom,
        SavedStageParts, SceneNotes>(*this);
    buffSecondTimer = 0;
    enemySecondTimer = 0;
    actionQueue.initialize();
    random = BattleRandom(fixedSeed ? *fixedSeed : std::random_device()());
}

void BikeState::fixRandomSeed(uint32_t seed)
{
    fixedSeed = seed;
    random = BattleRandom(seed);
}

bool BikeState::initializeQuest(std::shared_ptr<BikeQuest> newQuest, bool isTrainingMode)
{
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
        const bool stands = enemy->getHp() >= 1 || existsNextHpPhase();
        if ((stands && !(isSharedRun() && getIsForceEnemyDead())) || (isReentry && isMultiplayQuest()))
            return false;
        actionQueue.clearAllEnemyActions();
    }
    if (!moveToNextEnemy())
        return false;

    int64_t coins = 0;
    int units = 0;
    for (const Enemy& beaten : std::span(getQuest()->getEnemies()).first(getBattleCount())) {
        coins += beaten->getSc1();
        units += beaten->getDropUnitMasterId().empty() ? 0 : 1;
    }
    setSc1(static_cast<int>(std::min<int64_t>(coins, INT_MAX)));
    setUnitNum(units);
    return true;
}

void BikeState::retryQuest(bool countGiven, int continueCount)
{
    setContinueCount(countGiven ? continueCount : getContinueCount() + 1);
    setMaxHpLimitedAmount(0);
    recoverAll();

    if (const Enemy enemy = getCurrentEnemy()) {
        const bool waits = !enemy->getIsCurrentSkillImmediate();
        const auto& skill = enemy->getCurrentSkill();
        enemy->setIsExecutingSkill(false);
        enemy->setWait(waits && skill ? enemy->getWaitRatio() * static_cast<float>(skill->getWait()) : 0);
        if (waits)
            setEnemyWaitCountOnRetry(SECONDS_OF_GRACE_AFTER_A_CONTINUE);
    }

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
    if (getQuest())
        AppData::getInstance()->putLater(
            getIdentifier(), [run = savedRun::describe(*this, random)] { return json::dump(run); });
}

bool BikeState::loadFromSnapshot()
{
    const JsonFields saved(json::parse(load()));
    if (!saved.getSource())
        return false;

    auto quest = BikeQuest::createFromJson(saved.value("quest"));
    resetRun();
    loadQuest(std::move(quest));
    if (getQuest() && savedRun::restore(saved, *this, random))
        return true;

    resetRun();
    setSavedBikeSceneState(BikeSceneState::Unknown);
    return false;
}

bool BikeState::isProhibitedToBeResumedQuest()
{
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
    std::vector<std::string> ids;
    for (const Unit& unit : getUnits()) {
        const auto& skill = unit->getSkill();
        if (skill && unit->getSkillWait() <= 0 && canExecSkill(unit, skill, unit->getUnit()->getSkillLevel()))
            ids.push_back(skill->getID());
    }
    return ids;
}

void BikeState::updateBikeState(float seconds, float playSeconds, bool enemyMayAct)
{
    // The player can do nothing before a first strike, so that time isn't held against them.
    const Enemy enemy = getCurrentEnemy();
    if (!enemy || !enemy->getIsCurrentSkillImmediate()) {
        updateRecordingTimerFromLoseMultiplay(playSeconds);
        setTotalPlayLimitTime(getTotalPlayLimitTime() + playSeconds);
    }
    updateRemainingTime();

    ageEffects(seconds);
    clearExpiredBikeBuffs();
    if (enemy && !enemy->getAnimating())
        age(enemy->getBuffs(), seconds);

    buffSecondTimer += seconds;
    enemySecondTimer += seconds;
    if (takeSecond(buffSecondTimer)) {
        updateBuffsBySecond();
        updateLeaderSkill();
        updateAbility();
    }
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
    if (takeSecond(buffSecondTimer) && enemy)
        enemy->updateBuffBySecond();
}

void BikeState::updateRemainingTime()
{
    const int limit = getTimeLimit();
    if (limit == 0)
        return;

    const int hundredths = std::max(saturatingInt((limit - getTotalPlayLimitTime()) * 100), 0);
    setTotalRemainMinutes(hundredths / 6000);
    setTotalRemainSeconds(hundredths / 100 % 60);
    setTotalRemainCentiSeconds(hundredths % 100);
}

void BikeState::dealsDamageToEnemy(int damage, bool fromRemote, int phaseNum)
{
    if (getIsChangeHpPhaseEnemy() && fromRemote && phaseNum != getPhaseNum()) {
        if (const Enemy other = findPhaseEnemy(phaseNum))
            other->setHp(hpAfterDamage(*other, damage));
        return;
    }

    const Enemy enemy = getCurrentEnemy();
    if (!enemy || enemy->getHp() < 1)
        return;

    const int before = enemy->getHp();
    const int after = hpAfterDamage(*enemy, damage);
    if (getBikeScore())
        getBikeScore()->updateEnemyHp(static_cast<float>(before), static_cast<float>(after));
    if (isRaidQuest() && !fromRemote && after < before)
        setRaidScore(getRaidScore() + raidScoreOf(before - after));
    enemy->setHp(after);
    logHit(damage);

    if (after < 1 && isSharedRun())
        shareEnemyDeath();
}

void BikeState::shareEnemyDeath()
{
    actionQueue.pushEnemyPoisonDeadAction();
    setCanNotContinueMultiplay(true);
    setIsForceEnemyDead(!existsNextHpPhase());
    PhotonManager::getInstance()->sendEnemyDead(getBattleCount(), getPhaseNum());
}

void BikeState::reportDamageToRoom(SentDamageInfo report)
{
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
    if (getEnemyWaitCountOnRetry() > 0)
        return;

    const Enemy enemy = getCurrentEnemy();
    if (!enemy || enemy->getIsExecutingSkill() || enemy->getHp() < 1 || !enemyIsAlive() || getHp() <= 0)
        return;
    if (!enemy->getIsCurrentSkillImmediate() && shouldShowTimeLimitCountDown())
        return;

    // A flow that had no skill to give may have one at a lower HP.
    if (!enemy->getCurrentSkill())
        return enemy->updateEnemySkill(getTimeLimit(), getTotalPlayLimitTime(), false);

    enemy->setWait(std::max(enemy->getWait() - enemy->getSlowRatio(), 0.f));
    if (enemy->getWait() > 0)
        return;

    if (enemy->getIsCurrentSkillInterrupt())
        actionQueue.pushEnemyInterruption(enemy);
    else
        actionQueue.pushEnemyAttack(enemy);
    enemy->setIsExecutingSkill(true);
}

void BikeState::changeEnemySkillFlowToCloseMode()
{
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
    if (const Enemy enemy = getCurrentEnemy())
        enemy->setIsExecutingSkill(false);
    actionQueue.clearAllEnemyAttackActions();
}

bool BikeState::canExecSlowByBikePartsSkill() const
{
    return enemyIsAlive() && getHp() > 0 && !findFirst(measures::enemyBuffs(), ofKind(SkillComponentType::DEBUFF_SLOW))
        && !actionQueue.hasSameCategorySkillComponentAction(SkillComponentType::DEBUFF_SLOW);
}

int BikeState::getCurrentKnockBackDistance() const
{
    return getKnockBackDistanceOverride().value_or(getQuest()->getQuestMaster()->getFbsQuest().knock_back_distance());
}

// The rest is worked out elsewhere: what concerns the run as a whole in run/, damage and heals in hits/amounts.cpp,
// what may run in actions/canExecSkill.cpp and formulas/skillConditions.cpp.

bool BikeState::loadDeck(bool)
{
    return loadParty(*this);
}

bool BikeState::loadSpecificDeck(bool, bool isOpening, bool isMultiTutorial)
{
    return (isOpening || isMultiTutorial) && loadScriptedParty(*this, isOpening);
}

std::shared_ptr<GameServerRequest> BikeState::getQuestWinRequest()
{
    return questReports::buildWin(*this);
}

std::shared_ptr<GameServerRequest> BikeState::getQuestLoseRequest()
{
    return questReports::buildLoss(*this);
}

std::shared_ptr<GameServerRequest> BikeState::getQuestRetryRequest()
{
    return questReports::buildRetry(*this);
}

JsonPtr BikeState::getTDLogJson() const
{
    return questReports::buildLog(*this);
}

bool BikeState::isClearMission(const std::shared_ptr<QuestMissionMaster>& mission) const
{
    return runMissions::isClear(*this, mission);
}

bool BikeState::isClearEventPointMission(const std::shared_ptr<EventPointMissionMaster>& mission) const
{
    return runMissions::isClear(*this, mission);
}

void BikeState::updateClearMissionList()
{
    runMissions::judgeAll(*this);
}

int BikeState::calcUnitAndAfAttackDamageAndUpdate(const Unit& unit, const Af&, const Enemy& enemy,
    const Component& skill, int chainCount, bool isMiss, bool isCritical)
{
    return amounts::usePartyAttack(*this, unit, enemy, skill, chainCount, isMiss, isCritical);
}

int BikeState::calcEnemyAttackDamageAndUpdate(const Enemy& enemy, const SharedEnemySkill& skill, int chainCount,
    bool isMiss, bool isBlock, bool isCritical, bool isCounterAttack, SkillValueType counterValueType,
    float counterValue)
{
    return amounts::useEnemyAttack(*this, enemy, skill, chainCount, !isMiss && !isBlock, isCritical,
        { isCounterAttack, counterValueType, counterValue });
}

float BikeState::calcUnitAndAfRecoverAndUpdate(const Unit& unit, const Af&, const Component& skill)
{
    return amounts::useHeal(*this, unit, skill);
}

float BikeState::calcUnitAndAfRecover(const Unit& unit, const Af&, const Component& skill) const
{
    return amounts::foreseeHeal(*this, unit, skill);
}

bool BikeState::canExecSkill(const Unit& unit, const std::shared_ptr<SkillMaster>& skill, int level) const
{
    return skill && !isProhibited(skill) && korvan::canExecSkill(*this, unit, *skill, level);
}

bool BikeState::canExecSkill(const Unit& unit, const Component& component, int level, bool isTransformation) const
{
    return korvan::canExecSkill(*this, unit, component, level, isTransformation);
}

bool BikeState::canExecSkillBeforeSetup(
    const Unit& unit, const Component& component, int level, bool isTransformation) const
{
    return korvan::canExecSkillBeforeSetup(*this, unit, component, level, isTransformation);
}

bool BikeState::canExecSkillBySkillCondition(const std::shared_ptr<SkillConditionMaster>& condition) const
{
    return skillConditions::hold(condition, { getUnits(), getBuffs(), measures::enemyBuffs() });
}

bool BikeState::canExecLeaderSkillByLeaderSkillCondition(const std::shared_ptr<LeaderSkillConditionMaster>& condition,
    const BikeUnits& units, const BikeBuffs& partyBuffs, const BikeBuffs& enemyBuffs) const
{
    return skillConditions::hold(condition, { units, partyBuffs, enemyBuffs });
}

bool BikeState::compareSkillConditionValue(float measured, float target, SkillConditionValueCompareType comparison)
{
    return skillConditions::compare(measured, target, comparison);
}

bool BikeState::isAvailableCriticalSkill(SkillComponentType type)
{
    return type == SkillComponentType::ATTACK_NORMAL || type == SkillComponentType::ATTACK_BY_COMBO;
}

bool BikeState::isAvailableCriticalBySkillElement(const std::shared_ptr<BikePartsSkillCritical>& critical,
    const Component& component, Element element, const std::vector<Element>& subElements)
{
    return amounts::covers(*critical, component, element, subElements);
}

}
