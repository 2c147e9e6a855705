#pragma once

#include "game/battle/actions/enemy/BattleAnimEnemyAttackBase.h"

namespace korvan {

// The shot in its own element with which an enemy answers a hit. It is no skill: there is no signboard and no zoom,
// and the enemy goes on waiting for the skill that it had.
class BattleAnimEnemyCounterAttack : public BattleAnimEnemyAttackBase {
public:
    using BattleAnimEnemyAttackBase::BattleAnimEnemyAttackBase;

    static void getRequiredAssets(AssetNames& files);

private:
    bool updateSubject(float seconds) override;
    bool updateBullet(float seconds) override;
    Impact getImpact() const override;
};

}
