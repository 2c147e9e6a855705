/*
 * Draws one untextured quad over the content box, with the tinted top colour on its upper two
 * corners and the tinted bottom colour on its lower two.
 */
#include "engine/graphics/nodes/GradientLayer.h"

#include "engine/graphics/Renderer.h"

namespace engine {

void GradientLayer::draw(Renderer& renderer, const Transform& nodeToWorld, bool)
{
    Rgba tint = getDisplayedTint();
    Quad quad = Quad::covering({ Point(), getContentSize() });
    quad.topLeft.color = quad.topRight.color = modulate(top, tint);
    quad.bottomLeft.color = quad.bottomRight.color = modulate(bottom, tint);
    renderer.draw({ nullptr, getProgram(), getBlend() }, quad, nodeToWorld, getGlobalZOrder());
}

}
