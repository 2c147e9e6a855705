#include "engine/graphics/DrawList.h"

namespace engine {

void DrawList::clear()
{
    static uint32_t lastNumber = 0;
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
    batches.emplace_back() = { { texture, program, blend }, globalZ, state, batchedQuads, count };
    hasGlobalZ |= globalZ != 0;
    hold(texture);
    hold(program);
}

void DrawList::append(const DrawList& source, uint32_t firstQuad, uint32_t count, uint32_t state)
{
    uint32_t end = firstQuad + count;
    quads.insert(quads.end(), source.quads.begin() + firstQuad, source.quads.begin() + end);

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
    std::ranges::stable_sort(sortedBatches, {}, &Batch::globalZ);
    return sortedBatches;
}

}
