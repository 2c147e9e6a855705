#pragma once

#include "engine/scene/Node.h"

namespace korvan {

// Makes the content the frame's only child, in its middle and at the scale that it has. `UIUtil::fixScaleToNode` fits
// it into the frame.
void centerIn(engine::Node* frame, engine::Ref<engine::Node> content, int z = 0, int tag = 0);

}
