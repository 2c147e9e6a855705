/*
 * Collects the quads of a pass and groups neighbours of equal material, state and global z into
 * batches. `clear` comes first, since it sets up state 0 and a new number. Textures and programs
 * are held by reference until `releaseResources` or the next clearing. For painting, the batches
 * are sorted by global z where needed, and those below an opaque, canvas-filling quad are counted
 * so that they can be left out.
 */
#include "engine/graphics/DrawList.h"

namespace engine {

namespace {

constexpr uint32_t PLAIN_STATE = 0; // without clip boxes, stencils and matrices

bool isPlain(const Batch& batch)
{
    const Material& material = batch.material;
    // State 0 moves and cuts nothing, so positions compare directly with the canvas. With NORMAL
    // an alpha of 255 makes the destination factor 0, which covers as fully as OFF.
    return batch.state == PLAIN_STATE && !material.texture && !material.program
        && (material.blend == Blend::NORMAL || material.blend == Blend::OFF);
}

bool isOpaqueAndFills(const Quad& quad, Size canvas)
{
    const auto& [bottomLeft, bottomRight, topLeft, topRight] = quad;
    // The bitwise "and" is 255 only when all four are: 255 & 254 gives 254.
    const bool isOpaque = (bottomLeft.color.a & bottomRight.color.a & topLeft.color.a & topRight.color.a) == 255;
    // The innermost edges are taken, so a slanted quad counts with the upright rectangle that
    // surely lies inside it.
    const float left = std::max(bottomLeft.position.x, topLeft.position.x);
    const float right = std::min(bottomRight.position.x, topRight.position.x);
    const float bottom = std::max(bottomLeft.position.y, bottomRight.position.y);
    const float top = std::min(topLeft.position.y, topRight.position.y);
    return isOpaque && left <= 0 && bottom <= 0 && right >= canvas.width && top >= canvas.height;
}

}

void DrawList::clear()
{
    static uint32_t lastNumber = 0;
    // All lists share the counter, so two lists don't carry the same number before it wraps.
    number = ++lastNumber;
    quads.clear();
    batches.clear();
    states.assign(1, DrawState());
    resources.clear();
    batchedQuads = 0;
    hasGlobalZ = false;
}

void DrawList::startBatch(
    Texture* texture, Program* program, Blend blend, float globalZ, uint32_t state, uint32_t count)
{
    // The batch starts at `batchedQuads`, not at the size of `quads`, which may already hold the
    // new quads, as in `append`. `extendBatch` adds the count afterwards.
    batches.emplace_back() = { { texture, program, blend }, globalZ, state, batchedQuads, count };
    hasGlobalZ |= globalZ != 0;
    hold(texture);
    hold(program);
}

void DrawList::append(const DrawList& source, uint32_t firstQuad, uint32_t count, uint32_t state)
{
    uint32_t end = firstQuad + count;
    quads.insert(quads.end(), source.quads.begin() + firstQuad, source.quads.begin() + end);

    // Finds the batch that holds the first quad. With batches starting at 0, 4 and 10, quads 6 to
    // 11 begin in the one at 4: it gives 4 quads, up to 10, and the next gives 2.
    auto batch = std::ranges::upper_bound(source.batches, firstQuad, {}, &Batch::firstQuad) - 1;
    for (uint32_t next = firstQuad; next < end; ++batch) {
        uint32_t stop = std::min(end, batch->firstQuad + batch->quadCount);
        extendBatch(batch->material, batch->globalZ, state, stop - next);
        next = stop;
    }
}

void DrawList::hold(gl::Resource* resource)
{
    if (resource && resource->joinList(number))
        resources.emplace_back(resource);
}

const std::vector<Batch>& DrawList::inPaintingOrder()
{
    if (!hasGlobalZ)
        return batches;
    sortedBatches = batches;
    // The sort must be stable, because batches of equal z are to stay in the order they came.
    std::ranges::stable_sort(sortedBatches, {}, &Batch::globalZ);
    return sortedBatches;
}

size_t DrawList::countHidden(const std::vector<Batch>& inPaintingOrder, Size canvas) const
{
    // Searches from the top down, so the first hit hides the most. If batch 3 of 0 to 4 fills the
    // canvas, the result is 3: batches 0 to 2 are hidden, and it is itself still drawn.
    for (size_t count = inPaintingOrder.size(); count-- > 0;) {
        const Batch& batch = inPaintingOrder[count];
        const auto itsQuads = std::span(quads).subspan(batch.firstQuad, batch.quadCount);
        if (isPlain(batch) && std::ranges::any_of(itsQuads, [&](const Quad& q) { return isOpaqueAndFills(q, canvas); }))
            return count;
    }
    return 0;
}

}
