#pragma once

#include "game/assets/AssetToken.h"

namespace engine {
class Node;
}

namespace korvan {

// Says in the middle of a list why it has no cells; "" takes that away again.
void explainEmptyList(engine::Node& list, const AssetToken& token, const std::string& textKey);

}
