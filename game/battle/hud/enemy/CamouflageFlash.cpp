/*
 * Shows a hidden shape in random colours for 0.3 seconds and lets its circle, if there is one,
 * blink and fade beside it. Time comes only from step, so nothing changes between calls. start may
 * be called again in mid-flicker and begins the count anew. The shape is held by a bare pointer
 * until its time is up, so it has to live that long.
 */
#include "game/battle/hud/enemy/CamouflageFlash.h"

#include "engine/actions/Actions.h"
#include "game/base/Random.h"
#include "game/base/saturatingInt.h"
#include "game/battle/hud/BikeBattleAnimation.h"

namespace korvan {

using namespace engine;
using namespace engine::actions;

namespace {
constexpr float CIRCLE_SECONDS = BikeBattleAnimation::TARGET_EFFECT_DURATION;
constexpr int CIRCLE_BLINKS = 3;
constexpr float FLICKER_SECONDS = 0.3f;
constexpr float COLOR_SECONDS = 0.03f;
}

void CamouflageFlash::start(Sprite& hiddenShape, Node* hiddenCircle)
{
    shape = &hiddenShape;
    shape->setVisible(true);
    elapsed = 0;
    changeColor();
    if (!hiddenCircle)
        return;

    hiddenCircle->setVisible(true);
    // The fade of an earlier run leaves the circle at opacity 0, and without this a second hit
    // would show nothing.
    hiddenCircle->setOpacity(255);
    circleBlink.start(hiddenCircle,
        sequence({ parallel({ blink(CIRCLE_SECONDS, CIRCLE_BLINKS), fadeOut(CIRCLE_SECONDS) }), hide() }));
}

void CamouflageFlash::changeColor()
{
    const auto draw = [] { return static_cast<uint8_t>(Random::getInstance()->getRandomInt(0, 255)); };
    shape->setColor({ draw(), draw(), draw() });
    shape->setOpacity(draw());
}

void CamouflageFlash::step(float seconds)
{
    circleBlink.step(seconds);
    if (!shape)
        return;

    const auto countColors = [this] { return saturatingInt(elapsed / COLOR_SECONDS); };
    const int colorsBefore = countColors();
    elapsed += seconds;
    // A new colour comes when the elapsed time passes a multiple of 0.03 seconds: a step from 0.02
    // to 0.04 raises the count from 0 to 1. A long frame that passes several still changes the
    // colour once.
    if (countColors() > colorsBefore)
        changeColor();
    // Dropping the pointer ends the flicker, and later steps move the circle alone.
    if (elapsed >= FLICKER_SECONDS)
        std::exchange(shape, nullptr)->setVisible(false);
}

}
