#include "engine/graphics/nodes/ColorLayer.h"

#include "engine/graphics/Renderer.h"

namespace engine {

Ref<ColorLayer> ColorLayer::create(Rgba fill, Size size)
{
    auto layer = create(fill);
    layer->setContentSize(size);
    return layer;
}

ColorLayer::ColorLayer(Rgba fill)
{
    Node::setColor(fill.rgb());
    Node::setOpacity(fill.a);
}

void ColorLayer::draw(Renderer& renderer, const Transform& nodeToWorld, bool)
{
    // Clear layers over the whole screen are common, and would cost a screenful of pixels each.
    if (getDisplayedOpacity() == 0 && !renderer.isWritingStencil())
        return;
    Quad quad = Quad::covering({ Point(), getContentSize() });
    renderer.draw({ nullptr, getProgram(), getBlend() }, quad, getDisplayedTint(), nodeToWorld, getGlobalZOrder());
}

}
