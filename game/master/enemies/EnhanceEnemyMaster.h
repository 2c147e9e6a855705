#pragma once

#include "game/master/enemies/EnemyStats.h"
#include "game/master/enemies/flow/EnemySkillFlowMaster.h"
#include "game/master/row/JsonRow.h"

namespace korvan {

// The strength and the skill flow that a level of difficulty gives an enemy in place of its own.
class EnhanceEnemyMaster : public JsonRow<EnhanceEnemyMaster, MasterTypes::TYPE_ENHANCE_ENEMY, UnknownId::NONE>,
                           public EnemyStats {
public:
    explicit EnhanceEnemyMaster(Source source);

    std::string getID() const { return text("id"); }
    std::string getEnemySkillFlowMasterId() const { return text("enemy_skill_cycle_master_id"); }
    auto getEnemySkillFlowMaster() const { return EnemySkillFlowMaster::get(getEnemySkillFlowMasterId()); }
};

}
