#pragma once

#include "engine/scene/Node.h"
#include "game/assets/AssetToken.h"

#include <array>

namespace korvan {

class BikeBox;
class BikeDisplayNode;
class BikeSkinMaster;
class LayoutLoaderNode;

// Stands a bike on the middle of the holder's ground, as large as it has room for, and alone. Null without a skin.
BikeDisplayNode* placeBike(engine::Node& holder, const AssetToken& token, const std::shared_ptr<BikeSkinMaster>& skin);

// The pictures of a bike's parts: the main part's place, then those of the sub parts. Places without one are emptied.
void placeParts(LayoutLoaderNode& layout, const AssetToken& token, const BikeBox& bike, const std::array<int, 3>& tags);

}
