#pragma once

#include "game/battle/ride/touch/BikeTouchController.h"
#include "game/battle/ride/touch/FingerWay.h"

namespace korvan {

// A touch anywhere jumps at once. If it turns out to be a quick swipe downwards, the jump becomes a drop.
class BikeDefaultTouchController : public BikeTouchController {
public:
    explicit BikeDefaultTouchController(engine::Node& layer);

    void updateTouch(float dt, bool bikeOnGround) override;
    float getJumpingStoppedTime() const override { return jumpingStoppedTime; }

private:
    enum class Gesture { Idle, Tracking, Finished };

    // Whether a finger that comes down now is one.
    bool isPalm() const;
    bool isDownwards(engine::Point way) const;
    void track(engine::Point place, float dt);

    float pointsPerInch;
    FingerWay finger;
    double touchedAt = 0; // when that finger came down
    engine::Touch start; // where the gesture began
    Gesture gesture = Gesture::Idle;
    float touchTime = 0;
    float jumpingStoppedTime = 0;
};

}
