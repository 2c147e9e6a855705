#pragma once

#include "desktop/pilot/Pilot.h"
#include "engine/controls/EditBox.h"

namespace support {

// The edit box in front that has this tag, whatever else has it too.
inline engine::EditBox* findField(const desktop::Pilot& pilot, int tag)
{
    return static_cast<engine::EditBox*>(pilot.findFront(
        [tag](engine::Node& node) { return node.getTag() == tag && dynamic_cast<engine::EditBox*>(&node); }));
}

}
