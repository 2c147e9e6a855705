#pragma once

#include "engine/scene/Node.h"
#include "game/assets/AssetToken.h"

#include <string>

namespace korvan {

// Makes the content the frame's only child, in its middle and at the scale that it has. `UIUtil::fixScaleToNode` fits
// it into the frame.
void centerIn(engine::Node* frame, engine::Ref<engine::Node> content, int z = 0, int tag = 0);
// The same for a picture file. An empty path leaves the frame bare.
void centerPictureIn(engine::Node* frame, const AssetToken& token, const std::string& path);

}
