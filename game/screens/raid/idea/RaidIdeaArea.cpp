/*
 * Keeps what the player has seen of a raid's area, and stores it in the user settings under the
 * event's id. The marks are set by the same methods whether they are new or loaded; loading passes
 * false, so that what was just read isn't written back. The event master isn't among the stored
 * values and has to be set again after loading.
 */
#include "game/screens/raid/idea/RaidIdeaArea.h"

#include "game/master/raids/RaidEventMaster.h"
#include "game/userdata/raids/RaidDataObject.h"

namespace korvan {

void RaidIdeaArea::setEventMaster(const std::shared_ptr<RaidEventMaster>& master)
{
    eventMaster = master;
    scheduleId = master->getScheduleId();
}

void RaidIdeaArea::play(bool saves)
{
    isPlayed = true;
    if (saves)
        save();
}

void RaidIdeaArea::appear(bool saves)
{
    isAppeared = true;
    if (saves)
        save();
}

// The schedule id stays until setEventMaster brings another.
void RaidIdeaArea::reset()
{
    isAppeared = false;
    isPlayed = false;
    eventMaster = nullptr;
    save();
}

std::shared_ptr<RaidIdeaArea> UserSettings::getRaidIdeaArea(const std::string& areaId)
{
    using namespace settings;
    const int storedId = RAID_IDEA_EVENT_ID.get(areaId);
    // A stored id of 0 means that nothing is stored; the key is then parsed, so "10002" gives
    // 10002.
    auto area = std::make_shared<RaidIdeaArea>(
        storedId != 0 ? storedId : std::atoi(areaId.c_str()), RAID_IDEA_SCHEDULE_ID.get(areaId));
    if (RAID_IDEA_IS_APPEARED.get(areaId))
        area->appear(false);
    if (RAID_IDEA_IS_PLAYED.get(areaId))
        area->play(false);
    return area;
}

void UserSettings::setRaidIdeaArea(const std::shared_ptr<RaidIdeaArea>& area)
{
    using namespace settings;
    const std::string id = std::to_string(area->getEventId());
    RAID_IDEA_EVENT_ID.set(area->getEventId(), id);
    RAID_IDEA_IS_APPEARED.set(area->getIsAppeared(), id);
    RAID_IDEA_IS_PLAYED.set(area->getIsPlayed(), id);
    RAID_IDEA_SCHEDULE_ID.set(area->getScheduleId(), id);
}

void UserSettings::setRescueRaidIdList(const std::vector<std::shared_ptr<RaidDataObject>>* raids)
{
    std::string ids;
    // The ids 7 and 9 become "7,9", and no raids an empty string.
    for (const auto& raid : *raids)
        ids += (ids.empty() ? "" : ",") + raid->getRaidId();
    settings::RESCUE_RAID_ID_LIST.set(ids);
}

}
