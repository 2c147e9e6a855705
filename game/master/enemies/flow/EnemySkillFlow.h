#pragma once

#include "game/base/Json.h"
#include "game/master/enemies/flow/EnemySkillFlowMaster.h"

#include <deque>
#include <functional>

namespace korvan {

// A skill that an enemy is going to use. One without a skill means that there is none: the enemy waits.
struct EnemySkillQueueComponent {
    std::shared_ptr<const EnemySkillMaster> skill;
    int groupId = -1;
    bool isInterrupt = false;

    const std::shared_ptr<const EnemySkillMaster>& getEnemySkill() const { return skill; }
    int getGroupId() const { return groupId; }
    bool getIsInterrupt() const { return isInterrupt; }
};

// Runs one skill flow for one enemy: keeps the queue of its coming skills and changes the cycle as its HP falls.
// A cycle that opens with a lone interrupt skill is entered the moment its threshold is crossed: when
// `getIsNextCycleInterrupt` and `checkHpThresholdForInterrupt` both hold, the enemy asks for a skill with `force`.
class EnemySkillFlow {
public:
    // The battle's generator: an index into the weights. It is never asked when they add up to 0.
    using Draw = std::function<int(const std::vector<int>& weights)>;

    EnemySkillFlow(std::shared_ptr<EnemySkillFlowMaster> master, Draw draw);

    const std::shared_ptr<const EnemySkillFlowMaster>& getMaster() const { return master; }

    // Goes on where `toJson` stood. A flow that has changed in the tables since, so that a queued skill is gone,
    // starts afresh; one that is gone itself has no skills.
    EnemySkillFlow(json_t* snapshot, Draw draw);
    JsonPtr toJson() const;

    EnemySkillQueueComponent getNextSkill(int hp, int maxHp, bool force); // takes it from the queue

    // Refills the queue when it is empty, when the HP calls for another cycle, or with `force`.
    void update(int hp, int maxHp, bool force);

    // Null when every threshold lies below the HP.
    const EnemySkillFlowCycle* getDesiredCycle(int hp, int maxHp) const;

    bool hasFirstStrikeSkillsRemaining() const { return state == FIRST_STRIKE; }
    bool getIsNextCycleInterrupt() const { return interruptHpThreshold > 0; }
    bool checkHpThresholdForInterrupt(int hp, int maxHp) const;

private:
    enum State : int { FIRST_STRIKE, MAIN }; // saved by its number; any other stands still

    void start();
    bool restore(json_t* snapshot);
    void populateSkillQueue(const std::vector<EnemySkillFlowGroup>& groups);
    const EnemySkillFlowGroupComponent& pickSkillComponent(const EnemySkillFlowGroup& group) const;
    void updateIsNextCycleInterrupt();
    bool isSpent(const EnemySkillFlowGroup& group) const { return group.isOnce && usedGroupIds.contains(group.id); }
    bool opensWithInterrupt(const EnemySkillFlowCycle& cycle) const;

    std::shared_ptr<const EnemySkillFlowMaster> master;
    Draw draw;
    State state = MAIN;
    const EnemySkillFlowCycle* currentCycle = nullptr; // lies in the master
    std::deque<EnemySkillQueueComponent> queue;
    std::set<int> usedGroupIds;
    int interruptHpThreshold = 0;
};

}
