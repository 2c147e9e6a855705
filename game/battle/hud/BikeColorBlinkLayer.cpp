/*
 * Blinks by switching the layer's own visibility, one slot serving all colours, so a new blink
 * replaces the old.
 */
#include "game/battle/hud/BikeColorBlinkLayer.h"

#include "engine/actions/Actions.h"

namespace korvan {

namespace {
constexpr float BLINK_SECONDS = 0.6f;
constexpr int BLINKS = 4;
}

bool BikeColorBlinkLayer::init()
{
    setVisible(false);
    return true;
}

void BikeColorBlinkLayer::playColorBlink(engine::Rgba fill)
{
    setColor(fill.rgb());
    setOpacity(fill.a);
    blinkAction.start(this, engine::actions::blink(BLINK_SECONDS, BLINKS));
}

void BikeColorBlinkLayer::updateColorBlinkLayer(float seconds)
{
    // Hides the layer at the end, whatever state the blink left.
    if (blinkAction.step(seconds))
        setVisible(false);
}

}
