/*
 * Compares the count of refetches with the last one seen on every frame, and reloads when they
 * differ.
 */
#include "game/ui/followRefetches.h"

#include "engine/scene/Node.h"
#include "game/userdata/Refetch.h"

#include <utility>

namespace korvan {

void followRefetches(engine::Node& node, std::function<void()> reload)
{
    constexpr char TASK[] = "followRefetches";
    node.unschedule(TASK);
    node.scheduleEveryFrame(TASK, [seen = Refetch::getCount(), reload = std::move(reload)](float) mutable {
        const int count = Refetch::getCount();
        // The new count is stored before the reload, and a jump from 3 to 5 between two frames
        // gives a single reload.
        if (std::exchange(seen, count) != count)
            reload();
    });
}

}
