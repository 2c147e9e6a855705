#pragma once

#include "game/battle/ride/touch/BikeTouchController.h"

#include <optional>

namespace korvan {

// One half of the screen jumps and the other drops, each with a finger of its own.
class BikeSplitScreenTouchController : public BikeTouchController {
public:
    explicit BikeSplitScreenTouchController(engine::Node& layer);

    void updateTouch(float dt, bool bikeOnGround) override;

private:
    bool isJumpSide(engine::Point point) const;
    bool touchBegan(const engine::Touch& touch);
    void touchFinished(const engine::Touch& touch);

    bool isVerticalJumpMode;
    std::optional<int> jumpTouchId;
    bool isJumpFired = false;
    std::optional<int> goDownTouchId;
    std::optional<float> sinceHop; // while a drop is pending
};

}
