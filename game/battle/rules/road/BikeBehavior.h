#pragma once

#include <array>

namespace korvan {

// How the bike rides: every number that shapes a jump, a fall, a flight or an item's reach. In points and seconds.
class BikeBehavior {
public:
    // Points a second, for every ten links of the chain.
    static constexpr std::array<float, 10> _sChainSpeedTable{ 700, 760, 850, 925, 980, 1020, 1020, 1020, 1020, 1020 };

    float getMapSlideSpeed(int speedRange) const { return _sChainSpeedTable[speedRange]; }
    float getMapSlideAcceleration() const { return 500; }
    float getMoveToDefaultSpeed() const { return 90; }
    float getTapDisableTimeOnTutorial() const { return 0.3f; }

    float getGravityForce() const { return 3400; }
    float getGravityForceJump2() const { return 2500; }
    float getJump1Height() const { return 183; }
    float getJump2Height() const { return 120; }
    float getJump1GoingUpDuration() const { return 0.28f; }
    float getJump2GoingUpDuration() const { return 0.2f; }
    float getBikeJump2DisableTime() const { return 0.2f; }
    float getBikeFreeFallFallFirstJumpEnableTime() const { return 0.1f; } // the grace after rolling off an edge

    // How high above a step a swipe still drops through it.
    float getSwipeAreaHeightJump1() const { return 78; }
    float getSwipeAreaHeightJump2() const { return 92; }
    float getSwipeDownInitialVerticalSpeed() const { return 200; }
    float getMaxGoingDownSpeed() const { return 2000; }
    float getBikeFloatingUpSpeed() const { return 500; }

    float getRadiusFlightItemCollision() const { return ITEM_RADIUS; }
    float getRadiusMagnetItemCollision() const { return ITEM_RADIUS; }
    float getRadiusInvincibleItemCollision() const { return ITEM_RADIUS; }
    float getRadiusTreasureBoxItemCollision() const { return ITEM_RADIUS; }
    float getRadiusFeverItemCollision() const { return ITEM_RADIUS; }
    float getRadiusSkillWaitDownItemCollision() const { return ITEM_RADIUS; }
    float getRadiusChangeSphereItemCollision() const { return ITEM_RADIUS; }

    float getFallenDownWaitTime() const { return 0.9f; }
    float getRecoveryMinimumDistance() const { return 600; }
    float getRecoveryMoveTime() const { return 1.5f; }
    float getRecoveryWaitTime() const { return 1; }

    float getFlightSpeedMagnificationRate() const { return 3; }
    float getFlightPrepareTime() const { return 1; }
    float getFlightTime() const { return 3; } // counted from the start of the rise
    float getMiniFlightDistance() const { return 1000; }

    float getMagnetTime() const { return 20; }
    float getInvincibleTime() const { return 20; }

private:
    static constexpr float ITEM_RADIUS = 65;
};

}
