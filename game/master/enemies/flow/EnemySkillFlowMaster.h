#pragma once

#include "game/master/enemies/EnemySkillMaster.h"
#include "game/master/row/SharedRow.h"

#include <set>

namespace korvan {

class BikeAssetFeature;

// One choice of a group.
struct EnemySkillFlowGroupComponent {
    std::shared_ptr<const EnemySkillMaster> skill; // null when the id names none
    int weight = 0;
    bool isInterrupt = false;
};

// One turn of the enemy: a skill drawn by weight.
struct EnemySkillFlowGroup {
    int id = 0;
    bool isOnce = false;
    std::vector<EnemySkillFlowGroupComponent> components;
};

// The turns that the enemy repeats while its HP, in percent, is at the threshold or below.
struct EnemySkillFlowCycle {
    int id = 0;
    int hpThreshold = 0;
    std::vector<EnemySkillFlowGroup> groups;
};

// How an enemy chooses its skills: a first strike, then cycles. EnemySkillFlow runs it. Groups and cycles are numbered
// in the order in which they are written, a cycle before its groups; saved battles refer to them by these ids.
class EnemySkillFlowMaster : public SharedRow<PackedRow<EnemySkillFlowMaster, rows::EnemySkillFlow>> {
public:
    explicit EnemySkillFlowMaster(Source source);

    std::string getId() const { return row.id(); }
    const std::vector<EnemySkillFlowGroup>& getFirstStrike() const { return firstStrike; }
    const std::vector<EnemySkillFlowCycle>& getMain() const { return cycles; }
    const std::vector<EnemySkillFlowGroupComponent>& getEverySkill() const { return everySkill; } // as written

    // What a battle must prepare for the flow's skills: their files, their stories' files, the pieces of road that
    // they insert.
    void getRequiredAssets(std::set<std::string>& assets) const;
    void getRequiredMiscAssets(std::set<std::string>& assets) const;
    void getExtraStagePartIDs(std::set<std::string>& ids) const;
    void updateAssetFeature(const std::shared_ptr<BikeAssetFeature>& features) const;

private:
    std::vector<EnemySkillFlowGroup> readGroups(RowList<rows::EnemySkillFlowGroup> listed, int& nextId);

    std::vector<EnemySkillFlowGroup> firstStrike;
    std::vector<EnemySkillFlowCycle> cycles;
    std::vector<EnemySkillFlowGroupComponent> everySkill;
};

}
