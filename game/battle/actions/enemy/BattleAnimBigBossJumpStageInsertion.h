#pragma once

#include "game/battle/actions/enemy/BattleAnimBigBossJumpBase.h"

namespace korvan {

// A big boss's jump whose beam lays the land in ruins, and with it the road ahead.
class BattleAnimBigBossJumpStageInsertion : public BattleAnimBigBossJumpBase {
public:
    using BattleAnimBigBossJumpBase::BattleAnimBigBossJumpBase;

private:
    bool updateBullet(float seconds) override;
    void execSkill() override;

    void showSideView();
    void startRuin();

    bool ruinStarted = false;
};

}
