#pragma once

#include "engine/graphics/Blend.h"
#include "engine/graphics/Program.h"
#include "engine/graphics/Quad.h"
#include "engine/graphics/Texture.h"

#include <optional>
#include <vector>

namespace engine {

// What quads are drawn with. Neighbours of one material take one draw call.
struct Material {
    Texture* texture = nullptr; // white when null
    Program* program = nullptr; // the default when null
    Blend blend;

    bool operator==(const Material&) const = default;
};

// Where quads are drawn: what clip boxes, stencils and batch nodes set for everything inside them.
struct DrawState {
    enum class Stencil : uint8_t { Test, Raise, Lower };

    Transform model;
    std::optional<Rect> clip;
    Stencil stencil = Stencil::Test;
    int stencilLevel = 0; // how many stencils a pixel must lie inside
    float alphaThreshold = 1;

    bool isWritingStencil() const { return stencil != Stencil::Test; }
};

// Quads that follow one another in the list and share one draw call.
struct Batch {
    Material material;
    float globalZ = 0;
    uint32_t state = 0;
    uint32_t firstQuad = 0;
    uint32_t quadCount = 0;
};

// All that one pass over the nodes wants drawn. It knows nothing of OpenGL, and keeps its memory from frame to frame.
class DrawList {
public:
    // Empties the list, leaving the plain state as number 0.
    void clear();

    // Counts the next `count` quads to a batch, which is the last one when that fits.
    void extendBatch(const Material& material, float globalZ, uint32_t state, uint32_t count)
    {
        Batch* last = batches.empty() ? nullptr : &batches.back();
        if (last && last->material == material && last->state == state && last->globalZ == globalZ)
            last->quadCount += count;
        else
            startBatch(material.texture, material.program, material.blend, globalZ, state, count);
        batchedQuads += count;
    }

    // Takes over quads of another list with their materials, which must still be alive.
    void append(const DrawList& source, uint32_t firstQuad, uint32_t count, uint32_t state);

    // Changes with each clearing.
    uint32_t getNumber() const { return number; }

    // The batches in the order of painting: by global z, and otherwise as they came.
    const std::vector<Batch>& inPaintingOrder();

    // How many of these, counted from the first, lie below a plain colour that fills a canvas of this size.
    size_t countHidden(const std::vector<Batch>& inPaintingOrder, Size canvas) const;

    // Once painted, the list must not keep textures from being found unused.
    void releaseResources() { resources.clear(); }

    std::vector<Quad> quads;
    std::vector<Batch> batches;
    std::vector<DrawState> states;

private:
    void startBatch(Texture* texture, Program* program, Blend blend, float globalZ, uint32_t state, uint32_t count);
    void hold(gl::Resource* resource);

    std::vector<Ref<gl::Resource>> resources;
    std::vector<Batch> sortedBatches;
    uint32_t number = 0;
    uint32_t batchedQuads = 0;
    bool hasGlobalZ = false;
};

}
