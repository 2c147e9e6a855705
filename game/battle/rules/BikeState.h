#pragma once

#include "game/battle/rules/actions/BikeBattleActionQueue.h"
#include "game/battle/rules/state/BattleRandom.h"
#include "game/battle/rules/state/BikePowers.h"
#include "game/battle/rules/state/LastingNotes.h"
#include "game/battle/rules/state/PartyEffects.h"
#include "game/battle/rules/state/PartyVitals.h"
#include "game/battle/rules/state/QuestProgress.h"
#include "game/battle/rules/state/RunClocks.h"
#include "game/battle/rules/state/RunParty.h"
#include "game/battle/rules/state/RunRoom.h"
#include "game/battle/rules/state/RunTally.h"
#include "game/battle/rules/state/SavedStageParts.h"
#include "game/battle/rules/state/SceneNotes.h"
#include "game/battle/rules/state/SoulGauge.h"
#include "game/master/skills/conditions/SkillConditionWords.h"
#include "game/master/skills/vocabulary/SkillTypes.h"
#include "game/userdata/appdata/AppDataSnapshot.h"

namespace korvan {

class Deck;
class EventPointMissionMaster;
class LeaderSkillConditionMaster;
class QuestMissionMaster;
class SkillConditionMaster;

// The run that is being played, and the rules by which it goes on. It shows nothing: the scene moves it by frames and
// spheres, the renderers ask it for amounts and apply them, and the HUD reads it. Engine thread only.
//
// It is made of the parts in state/: each has the fields of one topic, and the rules that need nothing else. The rules
// here take several of them; the parts' protected members are for these.
class BikeState : public AppDataSnapshot,
                  public QuestProgress,
                  public RunParty,
                  public PartyVitals,
                  public PartyEffects,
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
    bool loadDeck(bool fromSnapshot);
    bool loadSpecificDeck(bool fromSnapshot, bool isOpening, bool isMultiTutorial);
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

    std::shared_ptr<GameServerRequest> getQuestWinRequest();
    std::shared_ptr<GameServerRequest> getQuestLoseRequest();
    std::shared_ptr<GameServerRequest> getQuestRetryRequest();
    bool isClearMission(const std::shared_ptr<QuestMissionMaster>& mission) const;
    bool isClearEventPointMission(const std::shared_ptr<EventPointMissionMaster>& mission) const;
    void updateClearMissionList();
    JsonPtr getTDLogJson() const;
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
    float calcEnemyHpBarValue(float barWidth) const; // in percent; whatever lives fills at least a sliver of its bar

    // One second of the enemy's wait; at its end the enemy's action is queued.
    void updateEnemyActionCount();
    void changeEnemySkillFlowToCloseMode();
    void changeEnemySkillFlowToDistanceMode();
    void resetEnemyActionQueue();
    int getCurrentKnockBackDistance() const;

    // For what has just been applied to the enemy here; nothing in a solo run.
    void reportDamageToRoom(SentDamageInfo report); // its battle, raid score and phase are filled in here
    void reportHealToRoom(int heal);

    // What happens to the party: BikeStateParty.cpp

    void setUpLeaderSkillList();
    void setupMaxChainLimitCount();
    void replaceUnit(Unit unit);
    void takeStockOfParty(); // fills up its HP, and works out what else its members bring

    // Heals or hurts, charges every unit and queues the attacks that this earns.
    void addSphere(Element element, float strength);
    float getSpherePercentageForElement(Element element) const;
    void setChain(int chain);
    void updateCombo() { raiseCombo(getLeaderSkillComponentList(), getBuffs()); }
    int getMaxChainForFever() const { return findHighestFever(getMaxChainLimitCount()); }
    int getFeverSkillRange() const { return findFeverRange(getChain()); } // -1 without one from this chain on

    // What goes beyond the maximum counts at `overMaxRatio`. A party that is out isn't healed.
    void healPlayer(int amount, float overMaxRatio);
    void updateLeaderSkill();
    void updateAbility() { updateHpByRegenOnAbility(AbilityFunctionType::TIME_REGEN, 1); }
    void updateHpByRegenOnLeaderSkill(const std::shared_ptr<BikeLeaderSkillComponent>& component);
    void updateHpByRegenOnAbility(AbilityFunctionType type, int multiplier);
    void updateHpByRegenOnBikePartsSkill();
    void updateHpByRegenByMaxHpOnBikePartsSkill();

    int getLimitedMaxHp() const;
    void updateLimitedMaxHp(const std::shared_ptr<BikeBuff>& debuff);
    float calcMaxHpLimitBarValue() const;
    float calcHpBarValue(int hp, float barWidth) const;

    void dealsDamageBySphere(int count);
    void addDamageByFalling();
    void addDamageByCollision(int trapDamage);

    // Poison and death timers; the first also ticks the enemy's effects.
    void updateBuffsBySecond();
    void updateBikeBuffsBySecond();
    void clearExpiredBikeBuffs();
    void eraseGenerateAf();

    // Whether a deadly hit leaves the party 1 HP. It uses up the rescue that it finds.
    bool remainLastLeaf(const Enemy& enemy, int chainCount);

    // The amount of one action: hits/amounts.cpp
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

    // Which skills may run: actions/canExecSkill.cpp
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
    bool canExecSlowByBikePartsSkill() const;

private:
    BikeState() = default;

    // Puts all but the lasting notes back to the start, with a freshly seeded generator.
    void resetRun();

    void shareEnemyDeath();
    void regenerate(int amount);
    int calcTrapDamage(int base) const;
    void sufferTrap(int damage);
    void sufferPoison(const BikeBuff& poison);

    BikeBattleActionQueue actionQueue;
    BattleRandom random;
    std::optional<uint32_t> fixedSeed;
    float buffSecondTimer = 0;
    float enemySecondTimer = 0;
};

}
