/*
 * Filters missions by whether their schedules let them be played at a given time.
 */
#include "game/master/quests/missions/QuestMissionMaster.h"

#include "game/master/row/Relations.h"
#include "game/userdata/clock/Schedule.h"
#include "game/userdata/clock/Time.h"

namespace korvan {

namespace {

using Missions = std::vector<std::shared_ptr<QuestMissionMaster>>;

}

bool QuestMissionMaster::isAchievable(long time) const
{
    return Schedule::canPlay(getScheduleIds(), time);
}

Missions QuestMissionMaster::getAchievable(const std::vector<std::string>& ids)
{
    // The clock is read once for the whole list, so all the missions are judged at the same moment
    // even if a schedule ends meanwhile.
    return getAchievable(ids, Time::now());
}

Missions QuestMissionMaster::getAchievable(const std::vector<std::string>& ids, long time)
{
    Missions missions = getEach<QuestMissionMaster>(ids);
    std::erase_if(missions, [time](const auto& mission) { return !mission->isAchievable(time); });
    return missions;
}

}
