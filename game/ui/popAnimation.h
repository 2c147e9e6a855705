#pragma once

#include "engine/actions/Actions.h"

// How dialogs and their like come and go.
namespace korvan::pop {

inline constexpr float SECONDS = 0.2f;
inline constexpr float RATE = 2.5f;

// From scale 0, with a little overshoot.
inline engine::Ref<engine::Action> in()
{
    using namespace engine::actions;
    return sequence({ easeOut(scaleTo(SECONDS / 2, 1.1f), RATE), scaleTo(SECONDS / 2, 1) });
}

inline engine::Ref<engine::Action> out()
{
    return engine::actions::easeIn(engine::actions::scaleTo(SECONDS, 0), RATE);
}

}
