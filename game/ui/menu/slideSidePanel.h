#pragma once

#include "engine/actions/Actions.h"

namespace korvan {

constexpr float BEYOND_THE_EDGE = 100; // how far a panel beside a menu goes out of sight

// Moves such a panel along its way in or out.
inline void slideSidePanel(engine::Node& panel, float distance, bool isIn)
{
    constexpr float IN_SECONDS = 0.15f, OUT_SECONDS = 0.3f, RATE = 3;
    const auto move = engine::actions::moveBy(isIn ? IN_SECONDS : OUT_SECONDS, { distance, 0 });
    panel.stopAllActions();
    panel.runAction(isIn ? engine::actions::easeOut(move, RATE) : engine::actions::easeIn(move, RATE));
}

}
