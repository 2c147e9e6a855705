/*
 * Redraws the one shadow sprite from the bike's position. The steps under the bike's front and
 * back ends decide which row catches the shadow; height and a step overhead then set its size and
 * brightness, and the picture is cropped where only one end has ground. The sprite is hidden first
 * and shown last, so every early return leaves no shadow.
 */
#include "game/battle/ride/controller/updateShadow.h"

#include "engine/graphics/nodes/Sprite.h"
#include "game/battle/ride/BikeMapSequence.h"
#include "game/battle/ride/motion/BikeMotion.h"
#include "game/battle/stages/BikeActionLayer.h"
#include "game/battle/stages/BikeNode.h"

#include <algorithm>
#include <cmath>
#include <optional>

namespace korvan {

namespace {

constexpr float HIDDEN_WHILE_RISING = 0.4f; // seconds, after a fall
constexpr float SMALLEST_SCALE = 0.5f;
constexpr float HEIGHT_OF_NO_SCALE = 400;
constexpr float LIT_BY_THE_AURA = 0.4f;
constexpr float AURA_HEIGHT = 10;
// A bike below another step has a shadow only this close to its own.
constexpr float REACH_ABOVE_A_STEP = 50;
constexpr float REACH_BELOW_A_STEP = 20;

// Of the recovering states only WaitForRecovery shows a shadow, and only once 0.4 seconds of it
// have passed.
bool isOutOfSight(const BikeMotion& motion)
{
    return isRecovering(motion.getState())
        && (motion.getState() != RideState::WaitForRecovery || motion.getStateTime() < HIDDEN_WHILE_RISING);
}

// The step that the shadow falls on.
struct Ground {
    int row;
    float height; // of the bike above it
    float faded; // the share of the shadow that the step above this one takes
};

std::optional<Ground> findGround(const BikeMapSteps& front, const BikeMapSteps& back, float bikeY)
{
    bool isBelowAStep = false;
    // Rows are tried from the last to the first, and one solid end is enough. Passing a step that
    // is above the bike loosens the test for the rows after it.
    for (int row = road::ROWS - 1; row >= 0; --row) {
        if (!road::isSolid(front[row]) && !road::isSolid(back[row]))
            continue;

        const float height = bikeY - road::topOf(row);
        if (height >= (isBelowAStep ? -REACH_BELOW_A_STEP : 0)) {
            const float reach = height < 0 ? -REACH_BELOW_A_STEP : REACH_ABOVE_A_STEP;
            // Below another step, a height of 25 gives 25 / 50 = 0.5 and a height of -10 gives -10
            // / -20 = 0.5. At 1 or more there is no shadow, and lower rows aren't tried.
            const float faded = isBelowAStep ? height / reach : 0;
            return faded < 1 ? std::optional(Ground{ row, height, faded }) : std::nullopt;
        }
        isBelowAStep = true;
    }
    return std::nullopt;
}

// The share of the picture that has a step under it.
engine::Rect cutAtEdge(engine::Rect picture, bool hasBack, bool hasFront, float backOnCourse)
{
    const float width = picture.size.width;
    const float toEdge = road::BLOCK_WIDTH - std::fmod(backOnCourse, road::BLOCK_WIDTH);
    // How much of the picture lies left of the block's edge. With a half width of 20, a picture of
    // 60 and 15 from the bike's back to the edge, it is 15 - 20 + 30 = 25.
    const float cut = std::clamp(toEdge - BikeMotion::HALF_WIDTH + width / 2, 0.f, width);
    if (!hasFront) {
        picture.size.width = cut;
    } else if (!hasBack) {
        picture.origin.x += cut;
        picture.size.width -= cut;
    }
    return picture;
}

}

void updateShadow(BikeActionLayer& field, const BikeMapSequence& course, const BikeMotion& motion)
{
    engine::Sprite& shadow = *field.getShadowSprite();
    shadow.setVisible(false);
    if (isOutOfSight(motion))
        return;

    const engine::Point bike = motion.position;
    const BikeMapSteps front = course.getStepData(bike.x + BikeMotion::HALF_WIDTH);
    const BikeMapSteps back = course.getStepData(bike.x - BikeMotion::HALF_WIDTH);
    const std::optional<Ground> ground = findGround(front, back, bike.y);
    if (!ground)
        return;

    const auto [row, height, faded] = *ground;
    // The minimum holds for height alone: 300 up gives 0.5, not 0.25. Fading may go below it, as
    // 25 up with faded 0.5 gives 0.9375 * 0.5, about 0.47.
    const float scale = std::max(SMALLEST_SCALE, 1 - height / HEIGHT_OF_NO_SCALE) * (1 - faded);
    const bool isLit = height >= AURA_HEIGHT && field.getBikeNode()->getInvincibleEffect()->isVisible();
    const auto grey = static_cast<uint8_t>((isLit ? LIT_BY_THE_AURA : 1) * scale * 255 * field.getShadowFactor());
    const engine::Rect whole = field.getShadowTextureRect();
    const engine::Rect shown = cutAtEdge(whole, road::isSolid(back[row]), road::isSolid(front[row]),
        course.getCurrentPosition() + bike.x - BikeMotion::HALF_WIDTH);
    // The anchor is the left edge, so a crop must not shift what remains. If 25 of 60 are cut off
    // on the left, the rest starts 30 - 25 = 5 left of the bike, before scaling.
    const float left = whole.size.width / 2 - (shown.origin.x - whole.origin.x);

    shadow.setTextureRect(shown);
    shadow.setAnchorPoint({ 0, 0.5f });
    shadow.setPosition({ bike.x - scale * left, road::topOf(row) + (height < 0 ? height : 20 * faded) });
    shadow.setScale(scale);
    shadow.setColor({ grey, grey, grey });
    shadow.setVisible(true);
}

}
