#pragma once

#include "engine/scene/Node.h"

namespace korvan {

// Takes a node off the stage, if there is one, and leaves its `Ref` or pointer null.
template <class Holder>
void removeAndForget(Holder& node)
{
    if (const auto gone = std::exchange(node, nullptr))
        gone->removeFromParent();
}

}
