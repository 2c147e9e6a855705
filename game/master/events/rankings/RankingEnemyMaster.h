#pragma once

#include "game/master/enemies/flow/EnemySkillFlowMaster.h"
#include "game/master/row/PackedRow.h"
#include "game/master/row/Relations.h"
#include "game/master/schema/enemies_rows.h"

namespace korvan {

// The values that replace those of an enemy in a ranking quest. The setters change this object only.
class RankingEnemyMaster : public PackedRow<RankingEnemyMaster, rows::RankingEnemy> {
public:
    using PackedRow::PackedRow;

    int getMaxHp() const { return maxHp; }
    void setMaxHp(int value) { maxHp = value; }
    int getAttack() const { return attack; }
    void setAttack(int value) { attack = value; }
    int getDefense() const { return defense; }
    void setDefense(int value) { defense = value; }
    auto getEnemySkillFlowMaster() const { return getNamed<EnemySkillFlowMaster>(row.enemy_skill_flow_master_id()); }

private:
    int maxHp = row.max_hp();
    int attack = row.attack();
    int defense = row.defense();
};

}
