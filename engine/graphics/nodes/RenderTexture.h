#pragma once

#include "engine/graphics/nodes/Sprite.h"

namespace engine {

// A sprite whose texture nodes can be drawn into, at any time. It starts transparent, and is so again after the context
// was lost. The texture's first row is the bottom one: another sprite that shows it must be flipped in y, as this is.
class RenderTexture : public Sprite {
public:
    // Null for a size that no texture can have.
    static Ref<RenderTexture> create(int width, int height);

    // Draws the nodes with their subtrees over what is there, placed as if this were their parent.
    void render(const std::vector<Node*>& nodes);
    void clear(Rgba color = { 0, 0, 0, 0 });

    // Upright, with colours multiplied by their alpha.
    Image toImage() const;

private:
    Ref<Texture> target;
};

}
