#pragma once

#include "engine/graphics/nodes/Sprite.h"

namespace korvan {

// Makes a picture of some content with a shape cut out of it. The mask shows nothing itself: the caller takes the
// result and adds that.
class Mask : public engine::Node {
public:
    // Both nodes are drawn once, placed as on a parent of that size; where `shape` is opaque, the content is erased.
    // Null for a size that no texture can have.
    static engine::Ref<Mask> create(engine::Node* content, engine::Sprite* shape, engine::Size size);
    bool init(engine::Node* content, engine::Sprite* shape, engine::Size size);

    engine::Ref<engine::Sprite> getMaskedSprite() const { return maskedSprite; }

private:
    engine::Ref<engine::Sprite> maskedSprite;
};

}
