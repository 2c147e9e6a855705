#pragma once

#include "engine/timeline/QAVNode.h"
#include "game/assets/AssetToken.h"

namespace korvan {

// A trail of light behind the butterfly that carries a letter: the movie "butterfly". Null when its file is missing.
engine::Ref<engine::Node> addButterflyTrail(
    engine::Node& layer, int z, const AssetToken& token, engine::QAVNode* flight);

}
