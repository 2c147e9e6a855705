#pragma once

#include "game/battle/actions/enemy/BattleAnimEnemySkill.h"

namespace korvan {

// The heal that an enemy's regeneration gives it whenever it acts.
class BattleAnimEnemyRegen : public BattleAnimEnemySkill {
public:
    using BattleAnimEnemySkill::BattleAnimEnemySkill;

private:
    bool updateTarget(float seconds) override;
};

}
