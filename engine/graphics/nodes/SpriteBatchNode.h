#pragma once

#include "engine/graphics/nodes/Sprite.h"

namespace engine {

// Draws all the sprites below it in one call, with its own texture, program and blend in place of theirs.
// The graphics card applies the batch's transform. Other kinds of node below it only group sprites.
class SpriteBatchNode : public Node {
public:
    // Null when the picture isn't there. The capacity is only a hint.
    static Ref<SpriteBatchNode> create(const std::string& path, size_t capacity = 0);
    static Ref<SpriteBatchNode> createWithTexture(Ref<Texture> texture, size_t capacity = 0);

    Texture* getTexture() const { return texture; }
    void setTexture(Ref<Texture> newTexture) { texture = std::move(newTexture); }

    void visit(Renderer& renderer, const Transform& parentToWorld, bool parentMoved) override;

private:
    void collect(Node& node, const Transform& nodeToBatch);

    Ref<Texture> texture;
    std::vector<Quad> quads;
};

}
