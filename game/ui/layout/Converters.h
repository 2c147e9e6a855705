#pragma once

#include "engine/scene/Node.h"
#include "game/assets/AssetToken.h"
#include "game/ui/layout/LayoutObject.h"

namespace korvan {

class FontBaseSizes;

// What a converter needs besides its node object.
struct LayoutContext {
    const AssetToken& token;
    const std::string& directory;
    FontBaseSizes& fontBaseSizes;
    bool isRoot;
};

// Builds the node of an object's "class" with that class's own settings; the loader adds what all classes share.
engine::Ref<engine::Node> convert(LayoutObject source, const LayoutContext& context);

engine::Ref<engine::Node> convertToTTFLabel(LayoutObject source, const LayoutContext& context);
engine::Ref<engine::Node> convertToBMFLabel(LayoutObject source, const LayoutContext& context);

}
