#pragma once

#include "engine/scene/Node.h"

#include <span>
#include <vector>

namespace korvan {

// Sets square nodes row by row into the room that `places`, their neighbours in the tree, take up together. Each is as
// large as they all fit.
void setSideBySide(const std::vector<engine::Node*>& squares, std::span<engine::Node* const> places);

}
