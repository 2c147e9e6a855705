/*
 * Keeps a site's marks in the device's settings, as four values under the site's id. The raid's
 * master isn't saved, nor is the place on the map, so both must be set again after load(). The
 * marks change in memory first and last only once save() has run.
 */
#include "game/userdata/raids/RaidIdeaArea.h"

#include "game/base/leadingNumber.h"
#include "game/master/raids/RaidEventMaster.h"
#include "game/userdata/settings/SettingKeys.h"

namespace korvan {

using namespace settings;

std::shared_ptr<RaidIdeaArea> RaidIdeaArea::load(const std::string& areaId)
{
    const int storedId = RAID_IDEA_EVENT_ID.get(areaId);
    // A stored id of 0 means never saved; the number then comes from the site's id, so "10001"
    // gives 10001.
    auto area = std::make_shared<RaidIdeaArea>(
        storedId != 0 ? storedId : leadingNumber(areaId), RAID_IDEA_SCHEDULE_ID.get(areaId));
    area->isAppeared = RAID_IDEA_IS_APPEARED.get(areaId);
    area->isPlayed = RAID_IDEA_IS_PLAYED.get(areaId);
    return area;
}

void RaidIdeaArea::save() const
{
    // The key is the raid's id as text, which must equal the area id given to load() for the
    // values to be found again.
    const std::string id = std::to_string(eventId);
    RAID_IDEA_EVENT_ID.set(eventId, id);
    RAID_IDEA_IS_APPEARED.set(isAppeared, id);
    RAID_IDEA_IS_PLAYED.set(isPlayed, id);
    RAID_IDEA_SCHEDULE_ID.set(scheduleId, id);
}

void RaidIdeaArea::forget(const std::string& areaId)
{
    RAID_IDEA_EVENT_ID.remove(areaId);
    RAID_IDEA_IS_APPEARED.remove(areaId);
    RAID_IDEA_IS_PLAYED.remove(areaId);
    RAID_IDEA_SCHEDULE_ID.remove(areaId);
}

void RaidIdeaArea::setEventMaster(const std::shared_ptr<RaidEventMaster>& master)
{
    eventMaster = master;
    // Takes over the raid's schedule but doesn't save it, and leaves the marks alone. The master
    // must not be null.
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

void RaidIdeaArea::reset()
{
    // The schedule id stays and is saved with the cleared marks, unlike in forget(), which removes
    // the four values.
    isAppeared = false;
    isPlayed = false;
    eventMaster = nullptr;
    save();
}

}
