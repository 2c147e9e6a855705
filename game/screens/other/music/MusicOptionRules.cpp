// What is on offer, and until when.
#include "game/base/StringResource.h"
#include "game/master/music/MusicOptionMaster.h"
#include "game/screens/other/music/MusicOptionLayer.h"
#include "game/userdata/UserData.h"
#include "game/userdata/clock/Schedule.h"
#include "game/userdata/clock/windowStart.h"

#include <ctime>

namespace korvan {

namespace {

// 0 for none. A repeating schedule closes with each of its windows.
long getCloseAt(const Schedule& schedule, long time)
{
    // A schedule with neither interval nor period closes at its own closing time. One with a
    // period but no interval gets 0, so no end is shown for it.
    if (schedule.getInterval() == 0)
        return schedule.getPeriod() == 0 ? schedule.getCloseAt() : 0;
    // With a period of 3, the end lies three hours after the start of the window that belongs to
    // the given time.
    return windowStart(schedule.getOpenAt(), schedule.getInterval(), time) + schedule.getPeriod() * Time::HOUR;
}

}

std::vector<MusicOptionLayer::Option> MusicOptionLayer::getSortedMusic(long time)
{
    auto options = MusicOptionMaster::getCurrent(time);
    // Highest order first; options of equal order stay as getCurrent() listed them.
    std::ranges::stable_sort(options, std::greater(), &MusicOptionMaster::getOrder);
    return options;
}

bool MusicOptionLayer::isOpenMusic(const std::string& optionId)
{
    const auto option = MusicOptionMaster::get(optionId);
    const std::string quest = option ? option->getOpenQuestMasterId() : "";
    // An unknown option has an empty quest id here, so it counts as open, like one that needs no
    // quest.
    return quest.empty() || UserData::getInstance()->isQuestCleared(quest);
}

std::string MusicOptionLayer::getCloseAtString(const std::vector<std::string>& scheduleIds, long time)
{
    if (time == 0)
        time = Time::now();
    // List order decides: a later schedule is ignored even if it runs longer.
    const auto open = std::ranges::find_if(scheduleIds, [=](const auto& id) { return Schedule::canPlay(id, time); });
    const time_t closeAt = open == scheduleIds.end() ? 0 : getCloseAt(Schedule(*open), time);
    if (closeAt < 1)
        return "";

    tm local{};
    localtime_r(&closeAt, &local);
    // tm counts years from 1900 and months from 0, so 125 and 0 become 2025 and 1. Minute 5 is
    // written as "05".
    return tableText("option_music_schedule", local.tm_year + 1900, local.tm_mon + 1, local.tm_mday, local.tm_hour,
        fmt::format("{:02}", local.tm_min));
}

}
