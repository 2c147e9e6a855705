#pragma once

#include <memory>
#include <string>

namespace korvan {

class RaidEventMaster;

// One building site of the raids' map: the raid that stands there while it runs, and what the player has done about it.
// The marks are kept on the device, and belong to one schedule of the raid.
class RaidIdeaArea {
public:
    RaidIdeaArea(int eventId, std::string scheduleId)
        : eventId(eventId)
        , scheduleId(std::move(scheduleId))
    {
    }

    // As it was saved; a site that never was has no marks. The site's id is that of its raid.
    static std::shared_ptr<RaidIdeaArea> load(const std::string& areaId);
    void save() const;
    static void forget(const std::string& areaId);

    int getArea() const { return area; }
    void setArea(int place) { area = place; }
    int getEventId() const { return eventId; }
    const std::string& getScheduleId() const { return scheduleId; }

    // Null while its raid doesn't run.
    const std::shared_ptr<RaidEventMaster>& getEventMaster() const { return eventMaster; }
    void setEventMaster(const std::shared_ptr<RaidEventMaster>& master);

    // The player has entered the raid from the map.
    bool getIsPlayed() const { return isPlayed; }
    void play(bool saves);
    bool getIsAppeared() const { return isAppeared; }
    void appear(bool saves);

    // Takes back all that, and saves it so.
    void reset();

private:
    std::shared_ptr<RaidEventMaster> eventMaster;
    int area = 0;
    int eventId;
    bool isAppeared = false;
    bool isPlayed = false;
    std::string scheduleId;
};

}
