#pragma once

#include "engine/scene/Node.h"
#include "game/assets/AssetToken.h"

#include <string>

namespace korvan {

// Makes a picture file the frame's only child, and as large as the frame. An empty path leaves the frame bare.
void stretchPictureIn(engine::Node* frame, const AssetToken& token, const std::string& path);

}
