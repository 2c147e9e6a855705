#pragma once

#include "game/battle/actions/party/BattleAnimAttack.h"

namespace korvan {

// A unit's normal attack, which spends its gauge when it lands. The enemy comes back sooner than after a skill.
class BattleAnimAttackSequential : public BattleAnimAttack {
public:
    using BattleAnimAttack::BattleAnimAttack;

protected:
    bool updateTarget(float seconds) override;
    float getKnockbackTime() const override { return ATTACK_UNIT_IN_DURATION; }

private:
    void applyAttackSequentialEffect();
};

}
