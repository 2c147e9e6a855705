/*
 * Picks ideas by id or by schedule. Both ways in narrow the inherited table access, and the lookup
 * without an id rests on the sorted list.
 */
#include "game/master/raids/RaidIdeaMaster.h"

#include "game/base/sortedByNumber.h"
#include "game/userdata/clock/Schedule.h"

namespace korvan {

std::shared_ptr<RaidIdeaMaster> RaidIdeaMaster::get(const std::string& id)
{
    // The qualified call matters: a plain `get(id)` would call this method again without end.
    if (!id.empty())
        return PackedRow::get(id);

    const auto running = getAll(true);
    return running.empty() ? nullptr : running.front();
}

std::vector<std::shared_ptr<RaidIdeaMaster>> RaidIdeaMaster::getAll(bool runningOnly)
{
    auto ideas = PackedRow::getAll();
    std::erase_if(ideas, [runningOnly](const auto& idea) {
        const Schedule::Ids schedule{ idea->getScheduleId() };
        // The flag picks the test: playable now, or also still to come.
        return !(runningOnly ? Schedule::canPlay(schedule) : Schedule::isCurrentOrFuture(schedule));
    });
    return sortedByNumber(std::move(ideas), &RaidIdeaMaster::getId, std::greater());
}

}
