#pragma once

#include "engine/scene/Node.h"
#include "game/assets/AssetToken.h"

#include <string>

namespace korvan {

// Each makes a picture file the frame's only child. An empty path leaves the frame bare.

// In its middle, and scaled to it as by `UIUtil::fixScaleToNode`.
void fitPictureIn(engine::Node* frame, const AssetToken& token, const std::string& path);
// In its middle, as large as the picture is.
void centerPictureIn(engine::Node* frame, const AssetToken& token, const std::string& path);
// As wide and as high as the frame.
void stretchPictureIn(engine::Node* frame, const AssetToken& token, const std::string& path);

}
