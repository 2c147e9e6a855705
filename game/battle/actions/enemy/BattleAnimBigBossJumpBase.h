#pragma once

#include "game/battle/actions/enemy/BattleAnimEnemyAttackBase.h"
#include "game/ui/animation/ActionSlot.h"

namespace korvan {

// The first half of a big boss's jump: it leaps out of the picture, the camera follows it into the clouds, and it
// charges and fires a beam until the screen is white. What the beam does on the ground is the subclass's bullet step.
class BattleAnimBigBossJumpBase : public BattleAnimEnemyAttackBase {
public:
    using BattleAnimEnemyAttackBase::BattleAnimEnemyAttackBase;

protected:
    struct CloudFiles {
        std::string passing; // in front of the boss
        std::string horizontal; // behind it
    };

    ~BattleAnimBigBossJumpBase() override;

    bool updateJump(float seconds) override;
    bool updateSubject(float seconds) override;
    void cleanup() override;

    virtual CloudFiles getCloudFiles() const;
    virtual void onShake() {}

    // Behind the white: the camera is on the ground again, the boss waits above the screen, and the beam is
    // hidden until it is played.
    void returnToTheGround();
    void clearWhiteOutScreen(std::function<void()> onClear);
    // A beam without that label is over.
    void playBeam(std::string_view label);
    void onBeamEvent(const std::string& event, std::function<void()> handler);
    void updateMotionAndBeam(float seconds);
    void startMovingDown();

    engine::Ref<engine::QAVNode> beamQav; // null when its file is missing, and after its end

private:
    void initBigBossJumpAction();
    void moveCameraUp();
    void resetCameraMovedUp();
    void initBigBossMotionQav();
    void updateEnemyAndClouds(float seconds);
    void startChargingBeam();
    void startWhiteOutScreen();
    void releaseCloudQav();
    // How far the enemy's layer is from where it would lie on a screen of the design's size.
    Point getEnemyLayerShift() const;

    ActionSlot jumpAction;
    engine::Ref<Node> layerOfAbsentBoss; // from the jump until it comes down
    std::vector<std::pair<engine::Ref<Node>, Point>> loweredLayers; // with their places before
    engine::Ref<engine::QAVNode> motionQav;
    engine::Ref<engine::QAVNode> cloudQav;
    engine::Ref<engine::QAVNode> cloudHorizontalQav;
    engine::Ref<Node> whiteLayer;
    Effect charge;
    Effect whiteOut;
    bool chargeReached = false;
};

}
