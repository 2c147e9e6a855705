#pragma once

#include "engine/scene/Node.h"
#include "game/assets/AssetToken.h"

namespace korvan {

// Fills the holder with a picture, in place of an earlier one. An empty path leaves it bare.
void showPicture(engine::Node* holder, const AssetToken& token, const std::string& path);

}
