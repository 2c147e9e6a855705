#pragma once

#include "engine/scene/Node.h"

namespace korvan {

// Shows or hides parts that not every layout has.
inline void setOptionalVisible(engine::Node& layout, std::initializer_list<int> tags, bool visible)
{
    for (int tag : tags) {
        if (engine::Node* part = layout.getChildByTag(tag))
            part->setVisible(visible);
    }
}

}
