#pragma once

#include "engine/scene/Node.h"

namespace korvan {

// Makes a frame higher, or lower by a negative height, while its top stays where it is.
inline void stretchDown(engine::Node& frame, float height)
{
    const engine::Size size = frame.getContentSize();
    frame.setPositionY(frame.getPositionY() - height * (1 - frame.getAnchorPoint().y));
    frame.setContentSize({ size.width, size.height + height });
}

}
