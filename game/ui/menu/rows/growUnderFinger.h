#pragma once

#include "engine/actions/Actions.h"
#include "engine/controls/Control.h"

namespace korvan {

// What the base of a menu's row hands on to the function below.
constexpr engine::ControlEvent PRESS_EVENTS = engine::ControlEvent::TouchDown | engine::ControlEvent::DragEnter
    | engine::ControlEvent::DragExit | engine::ControlEvent::TouchUpInside | engine::ControlEvent::TouchUpOutside
    | engine::ControlEvent::TouchCancel;

// The base is that many times as high while a finger is on it.
inline void growUnderFinger(engine::Control& base, engine::ControlEvent event, float height)
{
    constexpr float SECONDS = 0.1f;
    const bool isPressed = event == engine::ControlEvent::TouchDown || event == engine::ControlEvent::DragEnter;
    base.stopAllActions();
    base.runAction(engine::actions::scaleTo(SECONDS, 1, isPressed ? height : 1));
}

}
