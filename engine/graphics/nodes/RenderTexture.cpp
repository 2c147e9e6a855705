/*
 * Pairs a sprite with a blank texture, and sends drawing, clearing and reading back through the
 * shared Renderer. The target is held apart from the texture the sprite shows, so giving the
 * sprite another one doesn't change where nodes are drawn.
 */
#include "engine/graphics/nodes/RenderTexture.h"

#include "engine/graphics/Renderer.h"

namespace engine {

Ref<RenderTexture> RenderTexture::create(int width, int height)
{
    auto canvas = make<RenderTexture>();
    canvas->target = Texture::createBlank(width, height);
    if (!canvas->target)
        return nullptr;
    canvas->showWholeTexture(canvas->target);
    canvas->setFlippedY(true);
    return canvas;
}

void RenderTexture::render(const std::vector<Node*>& nodes)
{
    Renderer& renderer = Renderer::getInstance();
    // No clear colour, so that earlier pixels stay; clear() passes a colour and draws nothing.
    renderer.drawInto(*target, target->getContentSize(), std::nullopt, [&] {
        for (Node* node : nodes) {
            if (node)
                node->visitElsewhere(renderer, Transform());
        }
    });
}

void RenderTexture::clear(Rgba color)
{
    Renderer::getInstance().drawInto(*target, target->getContentSize(), color, [] {});
}

Image RenderTexture::toImage() const
{
    return Renderer::getInstance().read(*target);
}

}
