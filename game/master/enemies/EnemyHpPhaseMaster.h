#pragma once

#include "game/master/row/PackedRow.h"
#include "game/master/schema/enemies_rows.h"

namespace korvan {

// One phase of a boss that changes as it is beaten: which enemy stands in it, and the skill that shows the change.
class EnemyHpPhaseMaster : public PackedRow<EnemyHpPhaseMaster, rows::EnemyHpPhase> {
public:
    using PackedRow::PackedRow;

    std::string getId() const { return row.id(); }
    int getPhaseNum() const { return row.phase_num(); }
    std::string getEnemyId() const { return row.enemy_id(); }
    std::string getModeChangeEnemySkillId() const { return row.mode_change_enemy_skill_id(); }
};

}
