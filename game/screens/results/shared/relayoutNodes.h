#pragma once

#include "engine/scene/Node.h"

namespace korvan {

// Places the first `used` of the holders in a row about the middle one, each as wide as the first.
inline void relayoutNodes(const std::vector<engine::Node*>& holders, size_t used)
{
    const engine::Point centre = holders[holders.size() / 2]->getPosition();
    const float width = holders.front()->getContentSize().width;
    for (size_t i = 0; i < std::min(used, holders.size()); ++i)
        holders[i]->setPosition(centre + engine::Point(width * (float(i) - float(used - 1) / 2), 0));
}

}
