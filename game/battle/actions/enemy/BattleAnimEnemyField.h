#pragma once

#include "game/battle/actions/enemy/BattleAnimEnemyBase.h"

namespace korvan {

// An enemy's skill that lays a field over the whole battle.
class BattleAnimEnemyField : public BattleAnimEnemyBase {
public:
    using BattleAnimEnemyBase::BattleAnimEnemyBase;

private:
    void playSubjectEffect() override;
    void playBulletEffect() override;
    void playTargetEffect() override;
    void execSkill() override;
};

}
