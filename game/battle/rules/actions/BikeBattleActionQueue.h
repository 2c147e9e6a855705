#pragma once

#include "game/battle/rules/BattleRecords.h"
#include "game/master/skills/vocabulary/SkillComponentType.h"

#include <map>
#include <string>

struct json_t;

namespace korvan {

// All that waits to be shown, in four lists, and the order of precedence between them. An action stays in its list
// while it plays, and leaves when it is done and popped.
class BikeBattleActionQueue {
public:
    using Action = std::shared_ptr<BikeBattleAction>;
    using Actions = std::vector<Action>;

    void initialize() { *this = {}; }

    // Its keys lie among those of the saved run. Party and enemy must stand before it is loaded.
    void saveToJson(json_t* run) const;
    void loadFromJson(json_t* run);

    // The party's. Queuing a skill also uses it up and sets the unit's next wait.

    void pushNormalAttack(const std::shared_ptr<BikeUnit>& unit);
    void pushSpSkillAction(const std::shared_ptr<BikeUnit>& unit);
    void pushSpSkillActionAf(const std::shared_ptr<BikeAf>& af);
    void pushTransformationAction(const std::shared_ptr<BikeUnit>& unit);
    void pushFinishTransformationAction(const std::shared_ptr<BikeUnit>& unit);

    // Another player's skill. `fixValues` goes by the position in `componentIndexes`.
    void pushMultiSkillAction(const std::shared_ptr<BikeUnit>& unit, const std::vector<int>& componentIndexes,
        const std::map<int, int>& fixValues, bool isTransformation);

    // The enemy's. The last four go to the front.

    void pushEnemyAttack(const std::shared_ptr<BikeEnemy>& enemy);
    void pushEnemyInterruption(const std::shared_ptr<BikeEnemy>& enemy);
    void pushEnemyPoisonDeadAction();
    void pushEnemyReceivedLightningDamage(const std::shared_ptr<BikeEnemy>& enemy);
    void pushEnemyReceivedRegen(const std::shared_ptr<BikeEnemy>& enemy);
    void pushEnemyCounterAttack(const std::shared_ptr<BikeEnemy>& enemy);
    void pushEnemyChangeHpPhase(const std::shared_ptr<BikeEnemy>& enemy, const std::string& enemySkillId);

    // What plays next; null for nothing. The scene's TurnOrder asks, and between two actions its ActionPlayer.

    Action getNextPlayableAction() const;
    Action getPlayableSpecialSkillAction() const;

    // While it is above 0, the enemy's ordinary actions wait.
    int getSphereGettingDelayCount() const { return sphereGettingDelayCount; }
    void setSphereGettingDelayCount(int value) { sphereGettingDelayCount = value; }

    bool hasAnyAction() const { return hasAnyEnemyAction() || !skillActions.empty() || !attackActions.empty(); }
    bool hasAnyEnemyAction() const { return !enemyDeadActions.empty() || !enemyActions.empty(); }

    // These ask of the skills that aren't done yet.
    bool hasSpecialSkillActionRemaining() const;
    bool hasSameUnitAction(const std::shared_ptr<BikeUnit>& unit) const;
    bool hasSameUnitTransformationAction(const std::shared_ptr<BikeUnit>& unit) const;
    bool hasSameAfAction(const std::shared_ptr<BikeAf>& af) const;
    bool hasSameCategorySkillComponentAction(const std::shared_ptr<SkillComponentMaster>& component) const;
    bool hasSameCategorySkillComponentAction(SkillComponentType type) const;
    bool hasSameCategoryItemSkillComponentAction(const std::shared_ptr<SkillComponentMaster>& component) const;

    void popDoneActions();
    void popDoneSpecifiedAction(Action action);
    void popEnemyRegenAction();
    void clearAllEnemyAttackActions();
    void clearAllEnemyActions();
    void replaceSubjectUnit(std::shared_ptr<BikeUnit> oldUnit, const std::shared_ptr<BikeUnit>& newUnit);

    int getNormalAttackCount() const { return normalAttackCount; }
    float getAverageChainOnAttack() const { return averageChainOnAttack; } // the sum, despite its name
    int getSkillUseCount() const { return skillUseCount; }
    const std::vector<std::string>& getInvokedSkillMasterIds() const { return invokedSkillMasterIds; }

private:
    static void visitSavedFields(auto& queue, auto visit);
    void countSkill(const SkillMaster& skill);
    void countFinished(const BikeBattleAction& action);
    void popDone(const BikeBattleAction* only);
    Actions& getListFor(const BikeBattleAction& restored);
    Action getNextAgainstLivingEnemy(const std::shared_ptr<BikeEnemy>& enemy) const;

    Actions enemyDeadActions;
    Actions skillActions;
    Actions attackActions;
    Actions enemyActions;
    int sphereGettingDelayCount = 0;

    int normalAttackCount = 0;
    float averageChainOnAttack = 0;
    int skillUseCount = 0;
    std::vector<std::string> invokedSkillMasterIds;
};

}
