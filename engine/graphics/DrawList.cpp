#include "engine/graphics/DrawList.h"

namespace engine {

void DrawList::clear()
{
    static uint64_t lastNumber = 0;
    number = ++lastNumber;
    quads.clear();
    batches.clear();
    states.assign(1, DrawState());
    resources.clear();
    batchedQuads = 0;
    hasGlobalZ = false;
}

void DrawList::startBatch(const Material& material, float globalZ, uint32_t state, uint32_t count)
{
    batches.push_back({ material, globalZ, state, batchedQuads, count });
    hasGlobalZ |= globalZ != 0;
    hold(material.texture);
    hold(material.program);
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
