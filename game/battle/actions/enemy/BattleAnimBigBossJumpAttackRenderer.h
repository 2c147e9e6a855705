/*
 * Keeps two flags that callbacks set and the bullet step polls, while everything up to the white
 * screen is left to the base class.
 */
#pragma once

#include "game/battle/actions/enemy/BattleAnimBigBossJumpBase.h"

namespace korvan {

// A big boss's jump whose beam comes down on the party.
class BattleAnimBigBossJumpAttackRenderer : public BattleAnimBigBossJumpBase {
public:
    using BattleAnimBigBossJumpBase::BattleAnimBigBossJumpBase;

private:
    bool updateBullet(float seconds) override;
    bool updateTarget(float seconds) override;
    CloudFiles getCloudFiles() const override;
    void onShake() override;
    Impact getImpact() const override;
    void onKnockedBack() override;
    bool isStillAttacking() const override;

    void cutToTheParty();
    void zoomInToImmediately(Point target, float scale);

    // Until it is set, the bullet step neither counts time nor moves the beam.
    bool whiteOutCleared = false;
    bool beamHit = false;
};

}
