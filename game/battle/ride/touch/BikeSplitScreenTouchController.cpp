/*
 * Each half of the screen is held by at most one finger, and the touch handlers only note its ID.
 * The jump or the drop itself comes from `updateTouch`, where a new jump goes before a drop.
 */
#include "game/battle/ride/touch/BikeSplitScreenTouchController.h"

#include "engine/scene/Node.h"
#include "engine/scene/View.h"
#include "game/userdata/settings/UserSettings.h"

namespace korvan {

namespace {
constexpr float GO_DOWN_DELAY = 0.025f; // from the hop to the drop
}

BikeSplitScreenTouchController::BikeSplitScreenTouchController(engine::Node& layer)
    : isVerticalJumpMode(UserSettings::isSplitScreenVerticalJumpMode())
{
    // A cancelled touch has to free its half as well, or no later finger could claim it.
    const auto finish = std::bind_front(&BikeSplitScreenTouchController::touchFinished, this);
    listener = layer.addListener({
        .onBegan = std::bind_front(&BikeSplitScreenTouchController::touchBegan, this),
        .onEnded = finish,
        .onCancelled = finish,
    });
}

bool BikeSplitScreenTouchController::isJumpSide(engine::Point point) const
{
    const engine::Size screen = engine::visibleSize();
    if (isVerticalJumpMode)
        return point.y >= screen.height / 2;
    const bool isReversed = UserSettings::isSplicScreenLeftRightReverse();
    return isReversed ? point.x <= screen.width / 2 : point.x >= screen.width / 2;
}

bool BikeSplitScreenTouchController::touchBegan(const engine::Touch& touch)
{
    std::optional<int>& side = isJumpSide(touch.location) ? jumpTouchId : goDownTouchId;
    if (side)
        return false;
    side = touch.id;
    return true;
}

void BikeSplitScreenTouchController::touchFinished(const engine::Touch& touch)
{
    if (jumpTouchId == touch.id) {
        jumpTouchId.reset();
        isJumpFired = false;
    } else {
        goDownTouchId.reset();
    }
}

void BikeSplitScreenTouchController::updateTouch(float dt, bool bikeOnGround)
{
    if (jumpTouchId && !isJumpFired) {
        isJumpFired = true;
        jumpCallback(false, 0);
        return;
    }

    // A held finger hops and drops again on each landing. `sinceHop` already counts the step of
    // the hop: with steps of 0.02 s it is 0.02 after the first, and the drop comes in the second
    // at 0.04.
    if (goDownTouchId && bikeOnGround && !sinceHop && jumpCallback(true, GO_DOWN_DELAY))
        sinceHop = 0;
    if (sinceHop && (*sinceHop += dt) > GO_DOWN_DELAY) {
        sinceHop.reset();
        goDownCallback(true);
    }
}

}
