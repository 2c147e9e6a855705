/*
 * Passes ids from one thread to another, first in, first out, with a mutex for each queue, so that
 * filling one never blocks another.
 */
#include "game/userdata/stories/UnitNovelReleaseConditionQueue.h"

#include <algorithm>

namespace korvan {

UnitNovelReleaseConditionQueue* UnitNovelReleaseConditionQueue::getInstance()
{
    static auto* instance = new UnitNovelReleaseConditionQueue;
    return instance;
}

void UnitNovelReleaseConditionQueue::IdQueue::push(const std::string& id)
{
    std::lock_guard lock(mutex);
    ids->push_back(id);
}

std::string UnitNovelReleaseConditionQueue::IdQueue::take()
{
    std::lock_guard lock(mutex);
    if (ids->empty())
        return "";

    std::string id = std::move(ids->front());
    ids->pop_front();
    return id;
}

UnitNovelReleaseConditionQueue::Ids UnitNovelReleaseConditionQueue::IdQueue::takeAll()
{
    std::lock_guard lock(mutex);
    Ids taken;
    // Only neighbours are merged: a, a, b, a comes out as a, b, a.
    std::ranges::unique_copy(*ids, std::back_inserter(taken));
    ids->clear();
    return taken;
}

}
