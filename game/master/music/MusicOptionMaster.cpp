/*
 * Picks music options by schedule: each function takes its own copy of the full list and erases
 * the options that fail, which leaves the table untouched and the others in order.
 */
#include "game/master/music/MusicOptionMaster.h"

#include "game/userdata/clock/Schedule.h"

namespace korvan {

std::vector<std::shared_ptr<MusicOptionMaster>> MusicOptionMaster::getCurrent(int64_t time)
{
    auto options = getAll();
    std::erase_if(options, [time](const auto& option) { return !Schedule::canPlay(option->getScheduleIds(), time); });
    return options;
}

std::vector<std::shared_ptr<MusicOptionMaster>> MusicOptionMaster::getCurrentAndFuture()
{
    auto options = getAll();
    std::erase_if(options, [](const auto& option) { return !Schedule::isCurrentOrFuture(option->getScheduleIds()); });
    return options;
}

}
