#pragma once

#include "engine/scene/Node.h"

namespace korvan {

// What the header shows while a finger rests on the player's name. The home builds it: openers::createHomeStatusNode.
class StatusPanel : public engine::Node {
public:
    // The root of its layout, which gives it its size.
    virtual engine::Node* getNode() const = 0;
    virtual void show() = 0;
    virtual void hide() = 0;
};

}
