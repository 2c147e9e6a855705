#pragma once

#include "engine/graphics/DrawList.h"

#include <functional>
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

    // The points from (0, 0) to `designSize` will fill the viewport, on a black screen.
    void beginFrame(Rect viewportInPixels, Size designSize);
    void endFrame();

    // What the last frame painted, until the surface is swapped.
    Image capture(Size pixels);

    // While off, frames are collected and batched but not painted. Drawing into textures goes on.
    void setRasterizing(bool on) { rasterizing = on; }
    bool isRasterizing() const { return rasterizing; }

    // Whether nodes are being visited, for a frame or into a texture.
    static bool isDrawing() { return pass; }

    // Sends a texture to the graphics card now instead of at its first drawing, provided that frames are being painted.
    void upload(Texture& texture);

    // Of the last frame.
    Statistics getStatistics() const { return statistics; }

    // A quad in a node's points. It is transformed here, so it can share a call with its neighbours.
    void draw(const Material& material, const Quad& quad, const Transform& nodeToWorld, float globalZ)
    {
        if (pass)
            addQuad(material, quad, nodeToWorld, globalZ);
    }

    // The same with one colour for all corners.
    [[gnu::always_inline]] void draw(
        const Material& material, const Quad& quad, Rgba color, const Transform& nodeToWorld, float globalZ)
    {
        if (pass)
            addQuad(material, quad, nodeToWorld, globalZ).setColor(color);
    }

    // Many in a call of their own, leaving the transform to the graphics card.
    void drawWithMatrix(
        const Material& material, std::span<const Quad> quads, const Transform& nodeToWorld, float globalZ);

    // Until the matching pop, only what lies inside the box, and inside all boxes pushed before it, is painted.
    void pushClip(const Rect& worldBox);
    void popClip();

    // Paints the content only where the stencil's alpha exceeds the threshold; from 1 up, wherever it has a quad.
    // Stencils nest. Everything inside is painted at `globalZ`.
    void drawStenciled(float alphaThreshold, float globalZ, const std::function<void()>& drawStencil,
        const std::function<void()>& drawContent);
    bool isWritingStencil() const { return pass && getState().isWritingStencil(); }

    // Paints into a texture at once, inside a frame or outside. The points from (0, 0) to `designSize` will fill it,
    // and its first row is the bottom one.
    void drawInto(
        Texture& texture, Size designSize, std::optional<Rgba> clearColor, const std::function<void()>& drawContent);

    // What was drawn into a texture, upright.
    Image read(Texture& texture);

    // For nodes that repeat what they drew in the last frame. Each pass has a number of its own; outside one it is 0.
    uint32_t getPassNumber() const { return pass ? pass->list.getNumber() : 0; }
    uint32_t getQuadCount() const { return pass ? static_cast<uint32_t>(pass->list.quads.size()) : 0; }
    std::optional<uint32_t> getRepeatablePass() const;
    void repeat(uint32_t firstQuad, uint32_t count);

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
    void extendBatch(const Material& material, float globalZ, uint32_t quadCount)
    {
        pass->list.extendBatch(material, pass->stencilGlobalZ.value_or(globalZ), pass->state, quadCount);
    }
    [[gnu::always_inline]] Quad& addQuad(
        const Material& material, const Quad& quad, const Transform& nodeToWorld, float globalZ)
    {
        extendBatch(material, globalZ, 1);
        Quad& added = pass->list.quads.emplace_back(quad);
        added.place(quad, nodeToWorld);
        return added;
    }
    DrawState& pushState();
    void popState();
    void undoStencil(size_t firstBatch, size_t endBatch);

    static inline Pass* pass = nullptr;
    Pass frame;
    DrawList lastFrame;
    Rect viewport;
    Size frameSize;
    bool rasterizing = true;
    Statistics statistics;
    std::unique_ptr<gl::Painter> painter;
};

}
