#pragma once

#include "game/battle/actions/enemy/BattleAnimEnemyBase.h"

namespace korvan {

// An enemy's skill that deals no damage: a heal, a buff of its own, a curse on the party, a dispel.
class BattleAnimEnemySkill : public BattleAnimEnemyBase {
public:
    using BattleAnimEnemyBase::BattleAnimEnemyBase;

protected:
    // The green blink, and the number on the enemy.
    void showHeal(int amount);

private:
    void playSubjectEffect() override;
    void playTargetEffect() override;
    void execSkill() override;

    void playOnLockedFaces(const std::string& file);
    void dispelItems();
};

}
