#pragma once

#include "engine/graphics/DrawList.h"

#include <span>

namespace engine::gl {

// Where a list is painted: the points from (0, 0) to `size` fill `viewport`, which is in pixels.
struct Canvas {
    Rect viewport;
    Size size;
    std::optional<Rgba> clearColor;
    Texture* texture = nullptr; // the screen when null
};

// Turns draw lists into OpenGL calls, changing only the state that differs from one batch to the next.
class Painter {
public:
    Painter();

    // The first `hidden` batches only get ready, so that what uncovers them needn't wait for their textures.
    void paint(const DrawList& list, std::span<const Batch> batches, const Canvas& canvas, size_t hidden = 0);

    // The lower left pixels of a texture, or of the screen when it is null.
    Image read(Texture* texture, Size pixels);

private:
    class Target;

    void bindOffscreen(Size size);
    void clear(const Canvas& canvas);
    void upload(const std::vector<Quad>& quads);
    void forgetState();
    void applyState(const DrawState& state, const Canvas& canvas);
    bool applyMaterial(const Material& material, const DrawState& state);
    void applyBlend(Blend wanted, Program::Output output);
    void drawQuads(uint32_t first, uint32_t count);

    Name vertexBuffer{ Name::Kind::Buffer };
    Name indexBuffer{ Name::Kind::Buffer };
    Name offscreen{ Name::Kind::Framebuffer };
    Name offscreenStencil{ Name::Kind::Renderbuffer };
    Size offscreenSize;
    Ref<Program> defaultProgram;
    Ref<Program> stencilProgram;

    // What OpenGL has been told.
    Transform matrix;
    Program* program = nullptr;
    Texture* texture = nullptr;
    std::optional<Blend> blend;
    std::optional<uint32_t> firstAddressedQuad;
};

}
