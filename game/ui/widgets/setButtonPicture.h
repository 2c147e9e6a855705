#pragma once

#include "engine/controls/ControlButton.h"

namespace korvan {

// One picture for every state of a button.
inline void setButtonPicture(engine::ControlButton& button, const std::string& file)
{
    using enum engine::ControlState;
    const auto picture = engine::NineSliceSprite::create(file);
    for (const engine::ControlState state : { Normal, Highlighted, Selected, Disabled })
        button.setBackground(state, picture);
}

}
