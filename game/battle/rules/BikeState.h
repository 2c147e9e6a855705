#pragma once

#include "game/battle/rules/actions/BikeBattleActionQueue.h"
#include "game/battle/rules/actions/canExecSkill.h"
#include "game/battle/rules/formulas/measures.h"
#include "game/battle/rules/formulas/skillConditions.h"
#include "game/battle/rules/hits/amounts.h"
#include "game/battle/rules/run/loadParty.h"
#include "game/battle/rules/run/questReports.h"
#include "game/battle/rules/run/runMissions.h"
#include "game/battle/rules/state/BattleRandom.h"
#include "game/battle/rules/state/BikePowers.h"
#include "game/battle/rules/state/LastingNotes.h"
#include "game/battle/rules/state/Party.h"
#include "game/battle/rules/state/QuestProgress.h"
#include "game/battle/rules/state/RunClocks.h"
#include "game/battle/rules/state/RunRoom.h"
#include "game/battle/rules/state/RunTally.h"
#include "game/battle/rules/state/SavedStageParts.h"
#include "game/battle/rules/state/SceneNotes.h"
#include "game/battle/rules/state/SoulGauge.h"
#include "game/userdata/appdata/AppDataSnapshot.h"

namespace korvan {

class Deck;

// The run that is being played, and the rules by which it goes on. It shows nothing: the scene moves it by frames and
// spheres, the renderers ask it for amounts and apply them, and the HUD reads it. Engine thread only.
//
// It is made of the parts in state/: each has the fields of one topic, and the rules that need nothing else. The rules
// here take several of them; the parts' protected members are for these. Where a rule stands in a file of its own, the
// member here is inline and calls it.
class BikeState : public AppDataSnapshot,
                  public QuestProgress,
                  public Party,
                  public SoulGauge,
                  public BikePowers,
                  public RunClocks,
                  public RunTally,
                  public RunRoom,
                  public SavedStageParts,
                  public SceneNotes,
                  public LastingNotes {
public:
    using Unit = std::shared_ptr<BikeUnit>;
    using Af = std::shared_ptr<BikeAf>;
    using Enemy = std::shared_ptr<BikeEnemy>;
    using Component = std::shared_ptr<SkillComponentMaster>;

    static BikeState* getInstance();

    BikeBattleActionQueue& getActionQueue() { return actionQueue; }
    const BikeBattleActionQueue& getActionQueue() const { return actionQueue; }
    bool existsSameUnitAction(const Unit& unit) const { return actionQueue.hasSameUnitAction(unit); }
    bool existsSameUnitTransformationAction(const Unit& unit) const
    {
        return actionQueue.hasSameUnitTransformationAction(unit);
    }
    bool existsSameAfAction(const Af& af) const { return actionQueue.hasSameAfAction(af); }

    int getRandomIntForBattle(int oneEnd, int otherEnd) { return random.drawInt(oneEnd, otherEnd); }
    int getRandomIntForBattleWithDistribution(const std::vector<int>& weights) { return random.drawByWeight(weights); }

    // Seeds the generator now, and every later run with the same number instead of the device's. Enemies draw when the
    // quest's record is built, so a run repeats only if this comes before that.
    void fixRandomSeed(uint32_t seed);

    // From the start of a quest to its end

    // False when no party can be built.
    bool initializeQuest(std::shared_ptr<BikeQuest> newQuest, bool isTrainingMode);
    bool loadDeck(bool /*fromSnapshot*/) { return loadParty(*this); }
    bool loadSpecificDeck(bool /*fromSnapshot*/, bool isOpening, bool isMultiTutorial)
    {
        return (isOpening || isMultiTutorial) && loadScriptedParty(*this, isOpening);
    }
    static std::shared_ptr<Deck> getMultiTutorialDeck();
    static JsonPtr getMultiTutorialUnitJson(int index, const std::string& unitMasterId, int level, int skillLevel);
    bool prepareNextBattle(bool isReentry);
    void retryQuest(bool countGiven, int continueCount);

    // The saved run

    std::string getIdentifier() override { return KEY_BATTLE; }
    std::string toString() override;

    // False when there is none, or it is unusable; an unusable one leaves no run behind.
    bool loadFromSnapshot();
    bool isProhibitedToBeResumedQuest();

    // `save` never waits for the disk. Where the process may be about to end, use `saveAndWait`.
    void save();
    bool saveAndWait() { return AppDataSnapshot::save(); }
    void saveWithNextBattle() { save(); }

    // What the server is told

    std::shared_ptr<GameServerRequest> getQuestWinRequest() { return questReports::buildWin(*this); }
    std::shared_ptr<GameServerRequest> getQuestLoseRequest() { return questReports::buildLoss(*this); }
    std::shared_ptr<GameServerRequest> getQuestRetryRequest() { return questReports::buildRetry(*this); }
    JsonPtr getTDLogJson() const { return questReports::buildLog(*this); }
    bool isClearMission(const std::shared_ptr<QuestMissionMaster>& mission) const
    {
        return runMissions::isClear(*this, mission);
    }
    bool isClearEventPointMission(const std::shared_ptr<EventPointMissionMaster>& mission) const
    {
        return runMissions::isClear(*this, mission);
    }
    void updateClearMissionList() { runMissions::judgeAll(*this); }
    std::vector<std::string> getWaitSkillMasterIds() const;

    // Time

    // One frame. `seconds` drives the effects and the enemy, `playSeconds` the clocks.
    void updateBikeState(float seconds, float playSeconds, bool enemyMayAct);
    void updateBikeStateRaidPause(float seconds); // in its place for a player who pauses a raid
    void restartEnemySecond() { enemySecondTimer = 0; }

    // Part of each frame; called apart from it where the time shows before the next one.
    void updateRemainingTime();
    bool shouldShowTimeLimitCountDown() const { return isCountingDown(getTimeLimit(), getTotalPlayLimitTime()); }

    // The enemy

    // The phase matters for another player's damage.
    void dealsDamageToEnemy(int damage, bool fromRemote, int phaseNum);
    // Some rider of the room has taken its last HP. Who has fallen may still ride on against a boss's next phase.
    void endEnemyInRoom();

    // One second of the enemy's wait; at its end the enemy's action is queued.
    void updateEnemyActionCount();
    void changeEnemySkillFlowToCloseMode();
    void changeEnemySkillFlowToDistanceMode();
    void resetEnemyActionQueue();
    int getCurrentKnockBackDistance() const;

    // For what has just been applied to the enemy here; nothing in a solo run.
    void reportDamageToRoom(SentDamageInfo report); // its battle, raid score and phase are filled in here
    void reportHealToRoom(int heal);

    // The party

    void setUpLeaderSkillList();
    void setupMaxChainLimitCount();
    void replaceUnit(Unit unit);

    // Heals or hurts, charges every unit and queues the attacks that this earns.
    void addSphere(Element element, float strength);
    void setChain(int chain);
    void updateCombo() { raiseCombo(getLeaderSkillComponentList(), getBuffs()); }
    int getMaxChainForFever() const { return findHighestFever(getMaxChainLimitCount()); }
    int getFeverSkillRange() const { return findFeverRange(getChain()); } // -1 without one from this chain on

    float calcHpBarValue(int hp, float barWidth) const;
    void addDamageByFalling();
    void addDamageByCollision(int trapDamage);

    // Poison and death timers; the first also ticks the enemy's effects.
    void updateBuffsBySecond();
    void updateBikeBuffsBySecond();

    // The amount of one action. It uses up the effects that take part; to apply it is the caller's step.

    // A shield takes the hit, but the whole damage is returned.
    int calcUnitAndAfAttackDamageAndUpdate(const Unit& unit, const Af&, const Enemy& enemy, const Component& skill,
        int chainCount, bool isMiss, bool isCritical)
    {
        return amounts::usePartyAttack(*this, unit, enemy, skill, chainCount, isMiss, isCritical);
    }
    int calcEnemyAttackDamageAndUpdate(const Enemy& enemy, const SharedEnemySkill& skill, int chainCount, bool isMiss,
        bool isBlock, bool isCritical, bool isCounterAttack, SkillValueType counterValueType, float counterValue)
    {
        return amounts::useEnemyAttack(*this, enemy, skill, chainCount, !isMiss && !isBlock, isCritical,
            { isCounterAttack, counterValueType, counterValue });
    }
    float calcUnitAndAfRecoverAndUpdate(const Unit& unit, const Af&, const Component& skill)
    {
        return amounts::useHeal(*this, unit, skill);
    }
    float calcUnitAndAfRecover(const Unit& unit, const Af&, const Component& skill) const // uses nothing up
    {
        return amounts::foreseeHeal(*this, unit, skill);
    }
    static bool isAvailableCriticalSkill(SkillComponentType type)
    {
        return type == SkillComponentType::ATTACK_NORMAL || type == SkillComponentType::ATTACK_BY_COMBO;
    }
    static bool isAvailableCriticalBySkillElement(const std::shared_ptr<BikePartsSkillCritical>& critical,
        const Component& component, Element element, const std::vector<Element>& subElements)
    {
        return amounts::covers(*critical, component, element, subElements);
    }

    // Which skills may run. The unit is null for an artifact's skill.

    bool canExecSkill(const Unit& unit, const std::shared_ptr<SkillMaster>& skill, int level) const
    {
        return skill && !isProhibited(skill) && korvan::canExecSkill(*this, unit, *skill, level);
    }
    bool canExecSkill(const Unit& unit, const Component& component, int level, bool isTransformation) const
    {
        return korvan::canExecSkill(*this, unit, component, level, isTransformation);
    }

    // For an effect that is about to play: what is queued and what is locked no longer matter.
    bool canExecSkillBeforeSetup(const Unit& unit, const Component& component, int level, bool isTransformation) const
    {
        return korvan::canExecSkillBeforeSetup(*this, unit, component, level, isTransformation);
    }
    bool canExecSkillBySkillCondition(const std::shared_ptr<SkillConditionMaster>& condition) const
    {
        return skillConditions::hold(condition, { getUnits(), getBuffs(), measures::enemyBuffs() });
    }
    bool canExecLeaderSkillByLeaderSkillCondition(const std::shared_ptr<LeaderSkillConditionMaster>& condition,
        const BikeUnits& units, const BikeBuffs& partyBuffs, const BikeBuffs& enemyBuffs) const
    {
        return skillConditions::hold(condition, { units, partyBuffs, enemyBuffs });
    }
    static constexpr auto compareSkillConditionValue = skillConditions::compare;
    static constexpr auto compareLeaderSkillConditionValue = skillConditions::compare;
    bool canExecSlowByBikePartsSkill() const;

private:
    BikeState() = default;

    // Puts all but the lasting notes back to the start, with a freshly seeded generator.
    void resetRun();

    void shareEnemyDeath();
    void sufferPoison(const BikeBuff& poison);

    BikeBattleActionQueue actionQueue;
    BattleRandom random;
    std::optional<uint32_t> fixedSeed;
    float buffSecondTimer = 0;
    float enemySecondTimer = 0;
};

}
