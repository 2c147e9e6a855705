#pragma once

#include "game/master/events/points/EventPointMaster.h"
#include "game/userdata/settings/Setting.h"

namespace korvan {

// The running event-point campaign and the player's total in it. The device keeps both, for a run that is resumed.
class EventPointData {
public:
    const std::string& getEventPointMasterID() const { return eventPointMasterId; } // "" for none
    int getCurrentTotalPoint() const { return currentTotalPoint; }
    auto getCurrentEventPointMaster() const { return EventPointMaster::get(eventPointMasterId); }

    void updateData(const std::string& masterId, int total)
    {
        eventPointMasterId = masterId;
        currentTotalPoint = total;
        // The home asks every second, and mostly nothing has changed.
        if (STORED_ID.get() != masterId)
            STORED_ID.set(masterId);
        if (STORED_TOTAL.get() != total)
            STORED_TOTAL.set(total);
    }

    void deleteData() { updateData("", 0); }
    static bool isStored(const std::string& masterId) { return STORED_ID.get() == masterId; }

    void resumeData()
    {
        eventPointMasterId = STORED_ID.get();
        currentTotalPoint = STORED_TOTAL.get();
    }

private:
    static constexpr settings::Text STORED_ID{ "EventPointMasterId" };
    static constexpr settings::Number STORED_TOTAL{ "CurrentTotalPoint" };

    std::string eventPointMasterId;
    int currentTotalPoint = 0;
};

}
