#pragma once

#include "engine/graphics/DrawList.h"

#include <memory>
#include <span>

namespace engine {

namespace gl {
class Painter;
}

// Collects what the nodes draw during a frame, and paints it at the frame's end in as few calls as the order allows:
// by global z, and otherwise as it came. Outside a frame, drawing does nothing.
class Renderer {
public:
    struct Statistics {
        size_t quads = 0;
        size_t batches = 0;
    };

    static Renderer& getInstance();

    // The points from (0, 0) to `designSize` will fill the viewport.
    void beginFrame(Rect viewportInPixels, Size designSize, bool clear);
    void endFrame();

    // What the last frame painted, until the surface is swapped.
    Image capture(Size pixels);

    // While off, frames are collected and batched but not painted. Drawing into textures goes on.
    void setRasterizing(bool on) { rasterizing = on; }
    bool isRasterizing() const { return rasterizing; }

    // Of the last frame.
    Statistics getStatistics() const { return statistics; }

    // A quad in world points.
    void draw(const Material& material, const Quad& quad, float globalZ)
    {
        if (!pass)
            return;
        pass->list.extendBatch(material, pass->stencilGlobalZ.value_or(globalZ), pass->state, 1);
        pass->list.quads.push_back(quad);
    }

    // Quads in a node's points. They are transformed here, so they can share a call with their neighbours.
    void draw(const Material& material, std::span<const Quad> quads, const Transform& nodeToWorld, float globalZ);

    // The same in a call of their own, leaving the transform to the graphics card.
    void drawWithMatrix(
        const Material& material, std::span<const Quad> quads, const Transform& nodeToWorld, float globalZ);

    // Runs `command` at this place in the order of painting, for OpenGL calls of the caller's own.
    void addCommand(std::function<void()> command, float globalZ);

    // Until the matching pop, only what lies inside the box, and inside all boxes pushed before it, is painted.
    void pushClip(const Rect& worldBox);
    void popClip();

    // Paints the content only where the stencil's alpha exceeds the threshold; from 1 up, wherever it has a quad.
    // Stencils nest. Everything inside is painted at `globalZ`.
    void drawStenciled(float alphaThreshold, float globalZ, const std::function<void()>& drawStencil,
        const std::function<void()>& drawContent);
    bool isWritingStencil() const { return pass && getState().isWritingStencil(); }

    // Paints into a texture at once, inside a frame or outside. The texture's first row is the bottom one.
    void drawInto(Texture& texture, std::optional<Rgba> clearColor, const std::function<void()>& drawContent);

    // What was drawn into a texture, upright.
    Image read(Texture& texture);

private:
    // One walk over nodes: a frame, or the drawing into a texture.
    struct Pass {
        DrawList list;
        uint32_t state = 0;
        std::vector<uint32_t> outerStates;
        std::optional<float> stencilGlobalZ;

        void start();
    };

    Renderer();
    ~Renderer();

    const DrawState& getState() const { return pass->list.states[pass->state]; }
    DrawState& pushState();
    void popState();
    void undoStencil(size_t firstBatch, size_t endBatch);

    Pass* pass = nullptr;
    Pass frame;
    Rect viewport;
    Size frameSize;
    bool clearsFrame = true;
    bool rasterizing = true;
    Statistics statistics;
    std::unique_ptr<gl::Painter> painter;
};

}
