/*
 * Passes touches on to the virtual handlers, which a subclass fills in, and fits the layer to its
 * parent when it is added.
 */
#include "game/ui/gesture/GestureRecognizer.h"

namespace korvan {

using namespace engine;

GestureRecognizer::GestureRecognizer()
{
    addListener({
        .onBegan = [this](const Touch& touch) { return onTouchBegan(touch); },
        .onMoved = [this](const Touch& touch) { onTouchMoved(touch); },
        .onEnded = [this](const Touch& touch) { onTouchEnded(touch); },
        .onCancelled = [this](const Touch& touch) { onTouchCancelled(touch); },
    });
}

void GestureRecognizer::setParent(Node* newParent)
{
    Layer::setParent(newParent);
    // Without a parent the layer keeps its last size, position and frame.
    if (!newParent)
        return;
    setContentSize(newParent->getContentSize());
    setPosition(newParent->getPosition());
    // A copy taken at this moment, so the parent should have its size and place before the layer
    // is added.
    frame = newParent->getBoundingBox();
}

}
