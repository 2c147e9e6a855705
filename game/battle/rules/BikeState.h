#pragma once

#include "game/base/Json.h"
#include "game/battle/rules/actions/BikeBattleActionQueue.h"
#include "game/battle/rules/party/PartyStanding.h"
#include "game/battle/rules/state/BattleRandom.h"
#include "game/battle/rules/state/MaxChainLimitType.h"
#include "game/battle/rules/state/RunFields.h"
#include "game/master/abilities/AbilityUtil.h"
#include "game/master/skills/conditions/SkillConditionWords.h"
#include "game/master/skills/vocabulary/BikePartsSkillType.h"
#include "game/master/skills/vocabulary/EnemySkillType.h"
#include "game/master/skills/vocabulary/SkillTypes.h"
#include "game/userdata/appdata/AppDataSnapshot.h"

namespace korvan {

class BikeBox;
class BikeQuest;
class Deck;
class EventPointMissionMaster;
class GameServerRequest;
class JsonFields;
class LeaderSkillConditionMaster;
class QuestDifficultyScoreMaster;
class QuestMissionMaster;
class RankingMaster;
class SkillConditionMaster;
class StageFeverMaster;

// The run that is being played, and the rules by which it goes on. It shows nothing: the scene moves it by frames and
// spheres, the renderers ask it for amounts and apply them, and the HUD reads it. Engine thread only.
//
// Its fields are those of state/RunFields.h. Each group of members below has a source file of its own.
class BikeState : public AppDataSnapshot {
public:
    using MaxChainLimitType = korvan::MaxChainLimitType;
    using PrefferedBgm = runFields::PrefferedBgm;
    using QueuedSkill = runFields::QueuedSkill;
    using abilitySphereStrength = runFields::SphereStrength;
    using Unit = std::shared_ptr<BikeUnit>;
    using Af = std::shared_ptr<BikeAf>;
    using Enemy = std::shared_ptr<BikeEnemy>;
    using Component = std::shared_ptr<SkillComponentMaster>;
    using Criticals = std::vector<std::shared_ptr<BikePartsSkillCritical>>;
    using SentDamageQueue = std::vector<std::shared_ptr<SentDamageInfo>>;
    using SentHealQueue = std::vector<std::shared_ptr<SentHealInfo>>;

    static constexpr Element NO_ELEMENT = runFields::NO_ELEMENT;

    // The quest and its chance: state/BikeState.cpp

    static BikeState* getInstance();

    // Null before the first run, and then the four below are false or 0.
    const std::shared_ptr<BikeQuest>& getQuest() const { return quest; }
    bool isMultiplayQuest() const;
    bool isRaidQuest() const;
    bool isSharedRun() const { return isMultiplayQuest() || isRaidQuest(); }
    int getTimeLimit() const; // in seconds; 0 for none
    std::shared_ptr<RankingMaster> getRanking() const { return nullptr; } // the quest has the real one

    BikeBattleActionQueue& getActionQueue() { return actionQueue; }
    const BikeBattleActionQueue& getActionQueue() const { return actionQueue; }

    int getRandomIntForBattle(int oneEnd, int otherEnd) { return random.drawInt(oneEnd, otherEnd); }
    int getRandomIntForBattleWithDistribution(const std::vector<int>& weights) { return random.drawByWeight(weights); }

    // Seeds the generator now, and every later run with the same number instead of the device's. Enemies draw when the
    // quest's record is built, so a run repeats only if this comes before that.
    void fixRandomSeed(uint32_t seed);

    // From the start of a quest to its end: run/BikeStateSetup.cpp, run/BikeStateProgress.cpp

    // False when no party can be built.
    bool initializeQuest(std::shared_ptr<BikeQuest> newQuest, bool isTrainingMode);
    void loadQuest(std::shared_ptr<BikeQuest> newQuest) { quest = std::move(newQuest); }
    bool loadDeck(bool fromSnapshot);
    bool loadSpecificDeck(bool fromSnapshot, bool isOpening, bool isMultiTutorial);
    static std::shared_ptr<Deck> getMultiTutorialDeck();
    static JsonPtr getMultiTutorialUnitJson(int index, const std::string& unitMasterId, int level, int skillLevel);
    void setupMaxChainLimitCount();
    void setupBikePartsSkillList(const std::shared_ptr<BikeBox>&, bool) { party.bikePartsSkillList.clear(); }
    bool isDeathParty() const;
    bool isRanking() const;
    bool prepareNextBattle(bool isReentry);
    void forceWin();
    bool isLastBattle() const;
    bool isClear() const;
    void retryQuest(bool countGiven, int continueCount);
    void replaceUnit(Unit unit);
    void resetDeckOnQuestEnd();
    int getUnitPosition(const Unit& unit) const;

    // The saved run: run/BikeStateSnapshot.cpp

    std::string getIdentifier() override { return KEY_BATTLE; }
    std::string toString() override;

    // False when there is none, or it is unusable; an unusable one leaves no run behind.
    bool loadFromSnapshot();

    // `save` never waits for the disk. Where the process may be about to end, use `saveAndWait`.
    void save();
    bool saveAndWait() { return AppDataSnapshot::save(); }
    void saveWithNextBattle() { save(); }

    // What the server is told: run/BikeStateRequests.cpp, run/BikeStateMissions.cpp

    std::shared_ptr<GameServerRequest> getQuestWinRequest();
    std::shared_ptr<GameServerRequest> getQuestLoseRequest();
    std::shared_ptr<GameServerRequest> getQuestRetryRequest();
    void setRankingParameter(
        const std::shared_ptr<GameServerRequest>& request, const std::shared_ptr<RankingMaster>& ranking);
    void setScoreParameter(
        const std::shared_ptr<GameServerRequest>& request, const std::shared_ptr<QuestDifficultyScoreMaster>&);
    void updateRaidScoreFromRoomProperty();
    bool isClearMission(const std::shared_ptr<QuestMissionMaster>& mission) const;
    bool isClearEventPointMission(const std::shared_ptr<EventPointMissionMaster>& mission) const;
    void updateClearMissionList();
    JsonPtr getTDLogJson() const;
    std::vector<std::string> getWaitSkillMasterIds() const;

    // The stories around a battle; "" for none

    std::string getAfterEnemyAppearanceNovelID() const;
    std::string getAfterBattleNovelID() const;
    std::string getAfterFailedBattleNovelID() const;
    std::string getStrongSupporterNovelID() const;

    // Time: state/BikeStateClocks.cpp

    // One frame. `seconds` drives the effects and the enemy, `playSeconds` the clocks.
    void updateBikeState(float seconds, float playSeconds, bool enemyMayAct);

    // In its place for a player who has lost a shared run, and for one who pauses a raid.
    void updateRecordingTimerFromLoseMultiplay(float seconds);
    void updateBikeStateRaidPause(float seconds);
    void updateRaidTime(float seconds) { clocks.totalPlayRaidLimitTime += seconds; }

    // The last ten seconds of a time limit, in which the enemy holds still.
    bool shouldShowTimeLimitCountDown() const { return isCountingDown(getTimeLimit(), clocks.totalPlayLimitTime); }
    static bool isCountingDown(int timeLimit, float playedSeconds);
    void restartEnemySecond() { clocks.enemySecondTimer = 0; }

    // Part of each frame; called apart from it where the time shows before the next one.
    void updateRemainingTime();

    bool getRecordingTime() const { return clocks.recordingTime; }
    void setRecordingTime(bool flag) { clocks.recordingTime = flag; }
    float getTotalPlayTime() const { return clocks.totalPlayTime; }
    void setTotalPlayTime(float value) { clocks.totalPlayTime = value; }
    float getTotalPlayLimitTime() const { return clocks.totalPlayLimitTime; }
    void setTotalPlayLimitTime(float value) { clocks.totalPlayLimitTime = value; }
    float getTotalPlayRaidLimitTime() const { return clocks.totalPlayRaidLimitTime; }
    void setTotalPlayRaidLimitTime(float value) { clocks.totalPlayRaidLimitTime = value; }
    int getRaidLimitUnixTime() const { return lasting.raidLimitUnixTime; }
    void setRaidLimitUnixTime(int value) { lasting.raidLimitUnixTime = value; }
    int getTotalRemainMinutes() const { return clocks.totalRemainMinutes; }
    void setTotalRemainMinutes(int value) { clocks.totalRemainMinutes = value; }
    int getTotalRemainSeconds() const { return clocks.totalRemainSeconds; }
    void setTotalRemainSeconds(int value) { clocks.totalRemainSeconds = value; }
    int getTotalRemainCentiSeconds() const { return clocks.totalRemainCentiSeconds; }
    void setTotalRemainCentiSeconds(int value) { clocks.totalRemainCentiSeconds = value; }
    float getAddRemainingFeverTime() const { return clocks.addRemainingFeverTime; }
    void setAddRemainingFeverTime(float value) { clocks.addRemainingFeverTime = value; }
    float getEnemyWaitCountOnRetry() const { return clocks.enemyWaitCountOnRetry; }
    void setEnemyWaitCountOnRetry(float value) { clocks.enemyWaitCountOnRetry = value; }

    // The party: state/BikeStateParty.cpp

    const BikeUnits& getUnits() const { return party.units; }
    const BikeAfs& getAfs() const { return party.afs; }
    const std::shared_ptr<BikeUnit>& getLeaderUnit() const { return party.leaderUnit; }
    const std::shared_ptr<BikeUnit>& getSupporterUnit() const { return party.supporterUnit; }
    const BikeUnits& getAfterTransformationUnits() const { return party.afterTransformationUnits; }
    bool hasSkill(SkillComponentType type) const;
    bool hasElementUnit(Element element) const;

    void setUpLeaderSkillList();
    const BikeLeaderSkillComponents& getLeaderSkillComponentList() const { return party.leaderSkillComponentList; }
    bool getEnableNotFriendLeaderSkill() const { return party.enableNotFriendLeaderSkill; }
    void setEnableNotFriendLeaderSkill(bool flag) { party.enableNotFriendLeaderSkill = flag; }

    // A generated artifact lasts as long as the buff that came with it.
    void addAfFromGenerateAf(Af af) { party.afs.push_back(std::move(af)); }
    void eraseGenerateAf();
    bool isGeneratingAf() const;
    float getGenerateAfRemainTime() const;

    int getSoulGaugeCount() const { return soul.count; }
    void setSoulGaugeCount(int value) { soul.count = value; }
    SoulGaugeState getSoulGaugeState() const { return soul.state; }
    void setSoulGaugeState(SoulGaugeState value) { soul.state = value; }
    bool isReadyToTransform() const { return soul.state == SoulGaugeState::READY; }
    bool getExistsTransformableUnit() const { return soul.existsTransformableUnit; }
    float getTransformationRemainSecond() const { return soul.transformationRemainSecond; }
    void setTransformationRemainSecond(float value) { soul.transformationRemainSecond = value; }
    int getTransformationSecond() const { return soul.transformationSecond; }
    void setTransformationSecond(int value) { soul.transformationSecond = value; }
    int getTransformedUnitIndex() const { return soul.transformedUnitIndex; }
    void setTransformedUnitIndex(int value) { soul.transformedUnitIndex = value; }

    // Its HP: state/BikeStateHp.cpp

    int getMaxHp() const { return vitals.maxHp; }
    float getHp() const { return vitals.hp; }
    void setHp(float value) { vitals.hp = value; }
    PartyStanding getStanding() const { return { vitals.maxHp, vitals.hp, vitals.chain, vitals.combo }; }
    bool isDying() const;

    // What goes beyond the maximum counts at `overMaxRatio`. A party that is out isn't healed.
    void healPlayer(int amount, float overMaxRatio);
    void updateLeaderSkill();
    void updateAbility() { updateHpByRegenOnAbility(AbilityFunctionType::TIME_REGEN, 1); }
    void updateHpByRegenOnLeaderSkill(const std::shared_ptr<BikeLeaderSkillComponent>& component);
    void updateHpByRegenOnAbility(AbilityFunctionType type, int multiplier);
    void updateHpByRegenOnBikePartsSkill();
    void updateHpByRegenByMaxHpOnBikePartsSkill();

    int getMaxHpLimiedAmount() const { return vitals.maxHpLimitedAmount; }
    int getLimitedMaxHp() const;
    void updateLimitedMaxHp(const std::shared_ptr<BikeBuff>& debuff);

    void dealsDamageBySphere(int count);
    void addDamageByFalling();
    void addDamageByCollision(int trapDamage);
    float getTrapDamageCutRate() const;
    void noteDamageReceived(); // for the missions and the score

    // Whether a deadly hit leaves the party 1 HP. It uses up the rescue that it finds.
    bool remainLastLeaf(const Enemy& enemy, int chainCount);
    int calcLastLeafCount() const { return sumLastLeaves(false); }
    int calcLastLeafCountSupporter() const { return sumLastLeaves(true); }
    int getLastLeafCount() const { return vitals.lastLeafCount; }
    int getLastLeafCountSupporter() const { return vitals.lastLeafCountSupporter; }

    // In percent; whatever lives fills at least a sliver of its bar.
    float calcHpBarValue(int hp, float barWidth) const;
    float calcEnemyHpBarValue(float barWidth) const;
    float calcMaxHpLimitBarValue() const;

    // Spheres, chain and the ride: state/BikeStateRide.cpp

    // Heals or hurts, charges every unit and queues the attacks that this earns.
    void addSphere(Element element, float strength);
    float getSpherePercentageForElement(Element element) const;
    float getAbilitySphereStrengthRatio(Element element) const { return findSphereStrength(element).ratio; }
    float getAbilitySphereStrengthAgility(Element element) const { return findSphereStrength(element).agility; }

    void setFixedSphereElement(Element element, int seconds);
    Element getFixedSphereElement() const { return effects.sphereChange.element; }
    int getSphereSkillSubjectIndex() const { return effects.sphereChange.subjectIndex; }
    void setSphereSkillSubjectIndex(int value) { effects.sphereChange.subjectIndex = value; }
    int getSphereSkillSubjectAfIndex() const { return effects.sphereChange.subjectAfIndex; }
    void setSphereSkillSubjectAfIndex(int value) { effects.sphereChange.subjectAfIndex = value; }
    int getSphereSkillSubjectPlayerNr() const { return effects.sphereChange.subjectPlayerNr; }
    void setSphereSkillSubjectPlayerNr(int value) { effects.sphereChange.subjectPlayerNr = value; }

    int getChain() const { return vitals.chain; }
    void setChain(int chain);
    int getMaxChain() const { return vitals.maxChain; }
    void setMaxChain(int value) { vitals.maxChain = value; }
    int getMaxChainLimitCount() const { return vitals.maxChainLimitCount; }
    MaxChainLimitType getMaxChainLimitType() const;
    int getChainGuardCount() const { return vitals.chainGuardCount; }
    int calcChainGuardCount();
    void useChainGuard();
    int getCombo() const { return vitals.combo; }
    void setCombo(int value) { vitals.combo = value; }
    void updateCombo();

    // The lowest chain above the one and up to the other at which the road has a fever.
    std::optional<int> findFever(int above, int upTo) const;
    int getMaxChainForFever() const;
    int getFeverSkillRange() const; // -1 when the road has no fever from this chain on
    int getUsedFeverThreshold() const { return tally.usedFeverThreshold; }
    void setUsedFeverThreshold(int value) { tally.usedFeverThreshold = value; }

    int getCurrentKnockBackDistance() const;
    void enableKnockBackDistanceOverride(int distance) { ride.knockBackOverride = distance; }
    void disableKnockBackDistanceOverride() { ride.knockBackOverride.reset(); }

    bool getFlying() const { return ride.flying; }
    void setFlying(bool flag) { ride.flying = flag; }
    bool getMagnet() const { return ride.magnet; }
    void setMagnet(bool flag) { ride.magnet = flag; }
    int getRubMagnet() const { return ride.rubMagnet; }
    void setRubMagnet(int value) { ride.rubMagnet = value; }
    bool getInvincible() const { return ride.invincible; }
    void setInvincible(bool flag) { ride.invincible = flag; }
    bool getEternalInvincible() const { return ride.eternalInvincible; }
    void setEternalInvincible(bool flag) { ride.eternalInvincible = flag; }
    bool getIsEnhancedInvisible() const { return ride.isEnhancedInvisible; }
    void setIsEnhancedInvisible(bool flag) { ride.isEnhancedInvisible = flag; }
    bool getFever() const { return ride.fever; }
    void setFever(bool flag) { ride.fever = flag; }
    bool getIsEnemySkillStageParts() const { return ride.isEnemySkillStageParts; }
    void setIsEnemySkillStageParts(bool flag) { ride.isEnemySkillStageParts = flag; }
    const std::string& getInsertedEnemyPart() const { return ride.insertedEnemyPart; }
    void setInsertedEnemyPart(std::string value) { ride.insertedEnemyPart = std::move(value); }

    // The enemy: state/BikeStateEnemy.cpp

    // Null before the first battle, and after the last.
    Enemy getCurrentEnemy() const;
    Enemy getNextEnemy() const;
    bool enemyIsAlive() const;
    int getBattleCount() const { return progress.battleCount; }
    bool getIsModeChangeEnemy() const { return progress.isModeChangeEnemy; }
    void setIsModeChangeEnemy(bool flag) { progress.isModeChangeEnemy = flag; }
    const std::string& getModeChangeEnemyId() const { return progress.modeChangeEnemyId; }
    void setModeChangeEnemyId(std::string value) { progress.modeChangeEnemyId = std::move(value); }
    bool getIsForceEnemyDead() const { return progress.isForceEnemyDead; }
    void setIsForceEnemyDead(bool flag) { progress.isForceEnemyDead = flag; }

    // A boss in phases is one enemy for each, numbered down to 1.
    bool getIsChangeHpPhaseEnemy() const { return progress.isChangeHpPhaseEnemy; }
    void setIsChangeHpPhaseEnemy(bool flag) { progress.isChangeHpPhaseEnemy = flag; }
    int getPhaseNum() const { return progress.phaseNum; }
    void setPhaseNum(int value) { progress.phaseNum = value; }
    bool existsNextHpPhase() const;
    int getEnemyPhaseTotalHp() const;
    int getEnemyPhaseTotalHpScale() const; // in percent, rounded up
    void updateEnemyByHpPhase();

    // The phase matters for another player's damage, and for every heal.
    void dealsDamageToEnemy(int damage, bool fromRemote, int phaseNum);
    void dealsHealToEnemy(int heal, int phaseNum);

    // One second of the enemy's wait; at its end the enemy's action is queued.
    void updateEnemyActionCount();
    void changeEnemySkillFlowToCloseMode();
    void changeEnemySkillFlowToDistanceMode();
    void resetEnemyActionQueue();

    // The amount of one action: state/BikeStateAmounts.cpp
    // Each picks the effects that take part and uses them up. Applying the amount is the caller's step.

    // A shield takes the hit, but the whole damage is returned.
    int calcUnitAndAfAttackDamageAndUpdate(const Unit& unit, const Af& af, const Enemy& enemy, const Component& skill,
        int chainCount, bool isMiss, bool isCritical);
    int calcEnemyAttackDamageAndUpdate(const Enemy& enemy, const SharedEnemySkill& skill, int chainCount, bool isMiss,
        bool isBlock, bool isCritical, bool isCounterAttack, SkillValueType counterValueType, float counterValue);
    float calcUnitAndAfRecoverAndUpdate(const Unit& unit, const Af& af, const Component& skill);
    float calcUnitAndAfRecover(const Unit& unit, const Af& af, const Component& skill) const; // uses nothing up

    static bool isAvailableCriticalSkill(SkillComponentType type);
    static bool isAvailableCriticalBySkillElement(const std::shared_ptr<BikePartsSkillCritical>& critical,
        const Component& component, Element element, const std::vector<Element>& subElements);
    const Criticals& getCriticalList() const { return ride.criticalList; }
    void setCriticalList(Criticals value) { ride.criticalList = std::move(value); }
    const Criticals& getSkillCriticalList() const { return ride.skillCriticalList; }
    void setSkillCriticalList(Criticals value) { ride.skillCriticalList = std::move(value); }

    // The effects on the party: state/BikeStateBuffs.cpp

    const BikeBuffs& getBuffs() const { return effects.buffs; }
    const std::shared_ptr<BikeFieldBuff>& getFieldBuff() const { return effects.fieldBuff; }

    // By its kind, the new one replaces one that is there, merges with it or is dropped.
    void addBuff(const std::shared_ptr<BikeBuff>& buff);
    void addFieldBuff(std::shared_ptr<BikeFieldBuff> fieldBuff);

    // Expired ones count too, until they are cleared.
    bool haveBuff(SkillComponentType type) const { return getBuff(type) != nullptr; }
    bool haveBuff(EnemySkillType type) const;
    std::shared_ptr<BikeBuff> getBuff(SkillComponentType type) const;

    // Whether the buff applies to it; nothing changes.
    static bool enableBuff(const Unit& unit, const std::shared_ptr<BikeBuff>& buff);
    static bool enableBuff(const Enemy& enemy, const std::shared_ptr<BikeBuff>& buff);
    float calcBuffHealRatio() const;

    void removeBuff(EnemySkillType type);
    void removeBuff(SkillComponentType type);
    void removeBuffIfExpired(std::shared_ptr<BikeBuff> buff);
    void removeBuffByDespel();
    void removeDebuffByEsuna();
    void clearExpiredBikeBuffs();

    // Poison and death timers; the first also ticks the enemy's effects.
    void updateBuffsBySecond();
    void updateBikeBuffsBySecond();
    const std::function<void()>& getPoisonProgressionCallback() const { return lasting.poisonProgressionCallback; }
    void setPoisonProgressionCallback(std::function<void()> value)
    {
        lasting.poisonProgressionCallback = std::move(value);
    }
    const std::function<void(int)>& getDeathTimerUpdatedCallback() const { return lasting.deathTimerUpdatedCallback; }
    void setDeathTimerUpdatedCallback(std::function<void(int)> value)
    {
        lasting.deathTimerUpdatedCallback = std::move(value);
    }
    const std::function<void(std::shared_ptr<BikeBuff>)>& getDeathTimerFinishedCallback() const
    {
        return lasting.deathTimerFinishedCallback;
    }
    void setDeathTimerFinishedCallback(std::function<void(std::shared_ptr<BikeBuff>)> value)
    {
        lasting.deathTimerFinishedCallback = std::move(value);
    }

    // Which skills may run: state/BikeStateConditions.cpp
    // The unit is null for an artifact's skill.

    bool canExecSkill(const Unit& unit, const std::shared_ptr<SkillMaster>& skill, int level) const;
    bool canExecSkill(const Unit& unit, const Component& component, int level, bool isTransformation) const;

    // For an effect that is about to play: what is queued and what is locked no longer matter.
    bool canExecSkillBeforeSetup(const Unit& unit, const Component& component, int level, bool isTransformation) const;

    bool canExecSkillBySkillCondition(const std::shared_ptr<SkillConditionMaster>& condition) const;
    bool canExecLeaderSkillByLeaderSkillCondition(const std::shared_ptr<LeaderSkillConditionMaster>& condition,
        const BikeUnits& units, const BikeBuffs& partyBuffs, const BikeBuffs& enemyBuffs) const;
    static bool compareSkillConditionValue(float measured, float target, SkillConditionValueCompareType comparison);
    static constexpr auto compareLeaderSkillConditionValue = compareSkillConditionValue;

    bool existsSameUnitAction(const Unit& unit) const { return actionQueue.hasSameUnitAction(unit); }
    bool existsSameUnitTransformationAction(const Unit& unit) const
    {
        return actionQueue.hasSameUnitTransformationAction(unit);
    }
    bool existsSameAfAction(const Af& af) const { return actionQueue.hasSameAfAction(af); }

    // Waits, prohibitions, items and bike parts: state/BikeStateSkills.cpp

    void skillWaitDownByItem();
    void skillWaitDownBySkill(const Component& component, int amount);
    void skillWaitDownByBikePartsSkill(const std::shared_ptr<BikePartsSkill>& skill);
    bool canApplySkillWaitDownSkill(const Component& component, const Unit& unit, int level = 0) const;
    bool canApplySkillWaitDownByBikePartsSkill(const std::shared_ptr<BikePartsSkill>& skill, const Unit& unit) const;

    void pushUsedSkillList(const std::string& skillId);
    const std::vector<std::string>& getUsedSkillList() const { return tally.usedSkillList; }
    void addProhibitedSkillByType(const std::string& prohibitionId);
    void removeProhibitedSkillByType(const std::string& prohibitionId);
    bool isProhibited(const std::shared_ptr<SkillMaster>& skill) const; // false for none
    const std::vector<std::shared_ptr<SkillProhibitionMaster>>& getProhibitedSkills() const
    {
        return effects.prohibitedSkills;
    }
    bool isProhibitedToBeResumedQuest();

    void enqueueItemSkill(SkillComponentType type, float param, Component component);
    const std::deque<QueuedSkill>& getItemSkillQueue() const { return effects.itemSkillQueue; }
    bool isItemSkillQueueEmpty() const { return effects.itemSkillQueue.empty(); }

    // The queue must have that entry: the oldest, or the one at `position`.
    void peekItemSkill(SkillComponentType* type, float* param, Component* component) const;
    QueuedSkill dequeueItemSkill(size_t position = 0);

    const BikePartsSkills& getBikePartsSkillList() const { return party.bikePartsSkillList; }
    void setBikePartsSkillList(BikePartsSkills value) { party.bikePartsSkillList = std::move(value); }
    bool isBikePartsSkillDisable() const;
    bool canExecSlowByBikePartsSkill() const;

    // The battle scene runs the skills of the bike's parts, through the callback that it sets while it is on.
    void updateBikePartsSkill() const;
    void setBikePartsSkillCallback(std::function<void()> value) { lasting.bikePartsSkillCallback = std::move(value); }

    // What the room is told: state/BikeStateRoom.cpp

    // For what has just been applied to the enemy here; nothing in a solo run. The master tells the room, and a guest
    // asks the master and keeps the report. Its master, battle, raid score and phase are filled in here.
    void reportDamageToRoom(SentDamageInfo report);
    void reportHealToRoom(int heal);

    // Every frame: what a master who has left didn't confirm goes to the new one.
    void updateSentDamageRequest();
    void updateSentHealRequest();
    void pushSentDamageRequest(std::shared_ptr<SentDamageInfo> report);
    void pushSentHealRequest(std::shared_ptr<SentHealInfo> report);
    void removeSentDamageRequestFront();
    void removeSentHealRequestFront();
    const SentDamageQueue& getSentDamageRequestQueue() const { return room.sentDamageRequestQueue; }
    void setSentDamageRequestQueue(SentDamageQueue value) { room.sentDamageRequestQueue = std::move(value); }
    const SentHealQueue& getSentHealRequestQueue() const { return room.sentHealRequestQueue; }
    void setSentHealRequestQueue(SentHealQueue value) { room.sentHealRequestQueue = std::move(value); }

    bool getIsHostQuest() const { return lasting.isHostQuest; }
    void setIsHostQuest(bool flag) { lasting.isHostQuest = flag; }
    bool getCanNotContinueMultiplay() const { return room.canNotContinueMultiplay; }
    void setCanNotContinueMultiplay(bool flag) { room.canNotContinueMultiplay = flag; }
    bool getIsWaitingEnemyAttack() const { return room.isWaitingEnemyAttack; }
    void setIsWaitingEnemyAttack(bool flag) { room.isWaitingEnemyAttack = flag; }
    float getWaitingEnemyAttackTime() const { return room.waitingEnemyAttackTime; }
    void setWaitingEnemyAttackTime(float value) { room.waitingEnemyAttackTime = value; }
    bool getWaitingReconnect() const { return room.waitingReconnect; }
    void setWaitingReconnect(bool flag) { room.waitingReconnect = flag; }
    bool getShouldSyncDebuffAfterReconnect() const { return lasting.shouldSyncDebuffAfterReconnect; }
    void setShouldSyncDebuffAfterReconnect(bool flag) { lasting.shouldSyncDebuffAfterReconnect = flag; }
    bool getIsRaidHost() const { return room.isRaidHost; }
    void setIsRaidHost(bool flag) { room.isRaidHost = flag; }
    bool getIsRescueRaid() const { return room.isRescueRaid; }
    void setIsRescueRaid(bool flag) { room.isRescueRaid = flag; }
    bool getIsRaidLastBattle() const { return room.isRaidLastBattle; }
    void setIsRaidLastBattle(bool flag) { room.isRaidLastBattle = flag; }
    int getRaidScore() const { return room.raidScore; }
    void setRaidScore(int value) { room.raidScore = value; }
    const RaidScoreMap& getRaidScoreMap() const { return room.raidScoreMap; }
    void setRaidScoreMap(RaidScoreMap value) { room.raidScoreMap = std::move(value); }
    bool getIsSendRaidScoreList() const { return room.isSendRaidScoreList; }
    void setIsSendRaidScoreList(bool flag) { room.isSendRaidScoreList = flag; }

    // The tally

    int getSc1() const { return tally.sc1; }
    void setSc1(int value) { tally.sc1 = value; }
    int getUnitNum() const { return tally.unitNum; }
    void setUnitNum(int value) { tally.unitNum = value; }
    int getTreasureNum() const { return tally.treasureNum; }
    void setTreasureNum(int value) { tally.treasureNum = value; }
    int getFallCount() const { return tally.fallCount; }
    int getCollisionCount() const { return tally.collisionCount; }
    int getContinueCount() const { return tally.continueCount; }
    int getModeChangeCount() const { return tally.modeChangeCount; }
    void setModeChangeCount(int value) { tally.modeChangeCount = value; }
    int getItemFlightCount() const { return tally.itemFlightCount; }
    void setItemFlightCount(int value) { tally.itemFlightCount = value; }
    int getItemFlightMiniCount() const { return tally.itemFlightMiniCount; }
    void setItemFlightMiniCount(int value) { tally.itemFlightMiniCount = value; }
    int getItemMagnetCount() const { return tally.itemMagnetCount; }
    void setItemMagnetCount(int value) { tally.itemMagnetCount = value; }
    int getItemInvincibleCount() const { return tally.itemInvincibleCount; }
    void setItemInvincibleCount(int value) { tally.itemInvincibleCount = value; }
    int getMultiSkillCount() const { return tally.multiSkillCount; }
    void setMultiSkillCount(int value) { tally.multiSkillCount = value; }
    int getMaxDamage() const { return tally.maxDamage; }
    void setMaxDamage(int value) { tally.maxDamage = value; }
    int getTotalDamage() const { return tally.totalDamage; }
    void setTotalDamage(int value) { tally.totalDamage = value; }
    void addTotalDamage(int damage);
    void setBeforeEnemyDamage(float value) { tally.beforeEnemyDamage = value; } // of the last hit, for heals by damage
    bool getDamageRecieved() const { return tally.damageRecieved; }
    void setDamageRecieved(bool flag) { tally.damageRecieved = flag; }
    const std::vector<int>& getDefeatEnemyLapTimeList() const { return tally.defeatEnemyLapTimeList; }
    void setDefeatEnemyLapTimeList(std::vector<int> value) { tally.defeatEnemyLapTimeList = std::move(value); }
    const std::vector<int>& getDeathPartyLapTimes() const { return tally.deathPartyLapTimes; }
    int getTotalSphereCount(Element element) const;

    // Null unless the quest is scored.
    BikeScore* getBikeScore() const { return tally.bikeScore.get(); }

    // Those since the last call: by how much, and to what.
    std::vector<std::pair<int64_t, int64_t>> getScoreChanges() { return std::exchange(tally.scoreChanges, {}); }

    // The scene's notes

    bool getIsTrainingMode() const { return flow.isTrainingMode; }
    bool getPause() const { return lasting.pause; }
    void setPause(bool flag) { lasting.pause = flag; }
    int getDeckIndex() const { return lasting.deckIndex; }
    void setDeckIndex(int value) { lasting.deckIndex = value; }
    bool getIsPlayingLoseAnimation() const { return flow.isPlayingLoseAnimation; }
    void setIsPlayingLoseAnimation(bool flag) { flow.isPlayingLoseAnimation = flag; }
    bool getIsForceEnableStampButton() const { return flow.isForceEnableStampButton; }
    void setIsForceEnableStampButton(bool flag) { flow.isForceEnableStampButton = flag; }
    bool getGaveUpFromPauseMenu() const { return flow.gaveUpFromPauseMenu; }
    void setGaveUpFromPauseMenu(bool flag) { flow.gaveUpFromPauseMenu = flag; }
    bool getIsPlayContinueNovel() const { return flow.isPlayContinueNovel; }
    void setIsPlayContinueNovel(bool flag) { flow.isPlayContinueNovel = flag; }
    PrefferedBgm getPrefferedBgmType() const { return flow.prefferedBgmType; }
    void setPrefferedBgmType(PrefferedBgm value) { flow.prefferedBgmType = value; }
    bool getRequireToUpdateBgm() const { return lasting.requireToUpdateBgm; }
    void setRequireToUpdateBgm(bool flag) { lasting.requireToUpdateBgm = flag; }
    const std::string& getWinString() const { return flow.winString; }
    void setWinString(std::string value) { flow.winString = std::move(value); }
    const std::string& getLoseString() const { return flow.loseString; }
    void setLoseString(std::string value) { flow.loseString = std::move(value); }

    bool getRequiresSave() const { return lasting.requiresSave; }
    void setRequiresSave(bool flag) { lasting.requiresSave = flag; }
    BikeSceneState getSavedBikeSceneState() const { return lasting.savedBikeSceneState; }
    void setSavedBikeSceneState(BikeSceneState value) { lasting.savedBikeSceneState = value; }
    const std::string& getSavedStagePartsId() const { return savedParts.id; }
    void setSavedStagePartsId(std::string value) { savedParts.id = std::move(value); }
    int getSavedStagePartsSpeedRange() const { return savedParts.speedRange; }
    void setSavedStagePartsSpeedRange(int value) { savedParts.speedRange = value; }
    int getSavedStagePartsSlideSpeed() const { return savedParts.slideSpeed; }
    void setSavedStagePartsSlideSpeed(int value) { savedParts.slideSpeed = value; }
    int getSavedStagePartsTrapDamage() const { return savedParts.trapDamage; }
    void setSavedStagePartsTrapDamage(int value) { savedParts.trapDamage = value; }
    int getSavedStagePartsIsRemovedOnBattleProgression() const { return savedParts.isRemovedOnBattleProgression; }
    void setSavedStagePartsIsRemovedOnBattleProgression(int value) { savedParts.isRemovedOnBattleProgression = value; }
    bool getSavedStagePartsIsFever() const { return savedParts.isFever; }
    void setSavedStagePartsIsFever(bool flag) { savedParts.isFever = flag; }
    int getSavedStagePartsLeftPos() const { return savedParts.leftPos; }
    void setSavedStagePartsLeftPos(int value) { savedParts.leftPos = value; }
    const std::vector<Element>& getStagePartsSpheresElement() const { return savedParts.spheresElement; }
    void setStagePartsSpheresElement(std::vector<Element> value) { savedParts.spheresElement = std::move(value); }

private:
    BikeState() = default;

    // Puts all but the quest and what is lasting back to the start, with a freshly seeded generator.
    void resetRun();

    bool seatUnits(BikeUnits members);
    void seatUnit(Unit unit);
    void prepareTransformations();
    void restoreGeneratedAfs(const JsonFields& saved);
    void deriveFromParty();
    void createScore();
    std::function<void(float, float)> makeScoreListener();
    void loadDeathPartyLapTimes();
    int countBattles() const;
    std::shared_ptr<GameServerRequest> startEndRequest(bool isWin);

    void forEachSavedField(auto visit);
    JsonPtr takeSnapshot();
    bool restoreParty(const JsonFields& saved);
    bool restoreRun(const JsonFields& saved);
    void restoreClocks();
    void restoreLists(const JsonFields& saved);

    void collectLeaderSkills(); // without their change of voices
    void updateEffects(float seconds);
    template <class Test>
    void dropBuffs(Test goes);
    void liftUnheldMaxHpLimit();
    void sufferPoison(const BikeBuff& poison);
    void regenerate(int amount);
    int calcTrapDamage(int base) const;
    void sufferTrap(int damage, bool countsAsDamage);
    int sumLastLeaves(bool ofSupporter) const;
    runFields::SphereStrength findSphereStrength(Element element) const;
    std::shared_ptr<StageFeverMaster> findStageFever() const;
    Enemy findPhaseEnemy(int phaseNum) const;
    bool canExecItem(const Unit& unit, const Component& component, int level, bool isTransformation) const;
    bool canRestoreFever() const;
    bool isOnItsWay(const Component& component) const;
    int sumAbilities(AbilityFunctionType type) const;
    void usePartsSkill(const std::shared_ptr<BikePartsSkill>& skill);
    void shareEnemyDeath();
    float calcRecover(const Unit& unit, const Component& skill, const BikeBuffs& healBuffs) const;

    std::shared_ptr<BikeQuest> quest;
    BikeBattleActionQueue actionQueue;
    BattleRandom random;
    std::optional<uint32_t> fixedSeed;

    runFields::Party party;
    runFields::Vitals vitals;
    runFields::Effects effects;
    runFields::SoulGauge soul;
    runFields::Progress progress;
    runFields::Clocks clocks;
    runFields::Ride ride;
    runFields::SavedStageParts savedParts;
    runFields::Tally tally;
    runFields::Room room;
    runFields::Flow flow;
    runFields::Lasting lasting;
};

}
