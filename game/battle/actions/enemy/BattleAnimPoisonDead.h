#pragma once

#include "game/battle/actions/BattleAnimRenderer.h"

namespace korvan {

// The death of an enemy by poison, which no other action is there to show.
class BattleAnimPoisonDead : public BattleAnimRenderer {
public:
    using BattleAnimRenderer::BattleAnimRenderer;

private:
    bool updateDeadAnim(float seconds) override
    {
        if (step(BattleAnimState::DEAD_ANIM).phase == Step::NOT_STARTED)
            markActionDone();
        return BattleAnimRenderer::updateDeadAnim(seconds);
    }
};

}
