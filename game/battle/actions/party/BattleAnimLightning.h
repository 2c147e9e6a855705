#pragma once

#include "game/battle/actions/party/BattleAnimUnitBase.h"

namespace korvan {

// The shock that the party's lightning debuff gives the enemy whenever it acts.
class BattleAnimLightning : public BattleAnimUnitBase {
public:
    using BattleAnimUnitBase::BattleAnimUnitBase;

private:
    bool updateTarget(float seconds) override;
    void shock();
};

}
