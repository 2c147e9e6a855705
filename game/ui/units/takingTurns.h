#pragma once

#include "engine/actions/Actions.h"
#include "engine/scene/Node.h"

// A value and the bonus that abilities add to it take turns in one place, in a rhythm of 2.6 s. The light behind an
// awakened ability's icon keeps the bonus's time.
namespace korvan {

constexpr int TAKING_TURNS = 1; // the tag of both actions

inline void runValueTurn(engine::Node& value)
{
    using namespace engine::actions;
    value.runAction(forever(sequence({ delay(1.2f), fadeOut(0.2f), delay(1), fadeIn(0.2f) })), TAKING_TURNS);
}

inline void runBonusTurn(engine::Node& bonus)
{
    using namespace engine::actions;
    bonus.setOpacity(0);
    bonus.runAction(
        forever(sequence({ delay(1.4f), fadeIn(0.2f), delay(0.6f), fadeOut(0.2f), delay(0.2f) })), TAKING_TURNS);
}

}
