#pragma once

#include "engine/timeline/QAVNode.h"

namespace korvan {

// Places and scales single nodes by the visible area. Null is ignored.
class ScreenLayoutUtil {
public:
    // Scales both axes so that the node, or the animation's stage, is as wide as the display.
    static void setScaleForWidth(engine::Node* node);
    static void setQAVScaleForWidth(engine::QAVNode* node);

    // Anchors the node at these shares of itself, and puts it at the same shares of the display.
    static void setPositionToAnchorPoint(engine::Node* node, engine::Point anchor);
    static void setPositionToCenter(engine::Node* node) { setPositionToAnchorPoint(node, engine::ANCHOR_CENTER); }
    static void setQAVPositionToCenter(engine::QAVNode* node);
};

}
