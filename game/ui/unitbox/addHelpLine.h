#pragma once

#include "game/assets/AssetToken.h"

namespace engine {
class Node;
}

namespace korvan {

// Writes under a list's last row what a long press does. The list leaves room for it in its bottom offset.
void addHelpLine(engine::Node& list, const AssetToken& token, const std::string& textKey);

}
