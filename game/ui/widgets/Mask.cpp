/*
 * Draws the content and then the shape into one off-screen picture, the shape with an erasing
 * blend, so that its opaque parts become holes in what lies there already.
 */
#include "game/ui/widgets/Mask.h"

#include "engine/graphics/nodes/RenderTexture.h"

namespace korvan {

using namespace engine;

Ref<Mask> Mask::create(Node* content, Sprite* shape, Size size)
{
    return engine::create<Mask>(content, shape, size);
}

bool Mask::init(Node* content, Sprite* shape, Size size)
{
    auto canvas = RenderTexture::create(static_cast<int>(size.width), static_cast<int>(size.height));
    if (!canvas || !shape)
        return false;
    shape->setBlend(Blend::ERASE);
    canvas->render({ content, shape });
    maskedSprite = canvas;
    return true;
}

}
