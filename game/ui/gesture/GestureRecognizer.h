#pragma once

#include "engine/scene/Layer.h"

namespace korvan {

// An invisible layer that watches the touches on the node that it is added to. It swallows none.
class GestureRecognizer : public engine::Layer {
public:
    bool isPositionBetweenBounds(engine::Point location) const { return frame.contains(location); }

protected:
    GestureRecognizer();

    // Takes the parent's size and position, and its box as the frame.
    void setParent(engine::Node* newParent) override;

    virtual bool onTouchBegan(const engine::Touch& touch) = 0;
    virtual void onTouchMoved(const engine::Touch&) {}
    virtual void onTouchEnded(const engine::Touch& touch) = 0;
    virtual void onTouchCancelled(const engine::Touch&) { isRecognizing = false; }

    engine::Rect frame; // where touches count
    bool isRecognizing = false;
};

}
