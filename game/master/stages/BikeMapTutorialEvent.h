#pragma once

#include "game/master/schema/stages_rows.h"
#include "game/master/tutorial/TutorialEventMaster.h"

namespace korvan {

// A place on a piece of road where the tutorial stops the ride with a prompt.
class BikeMapTutorialEvent {
public:
    explicit BikeMapTutorialEvent(rows::TutorialEvent record)
        : eventId(record.tutorial_event_master_id())
        , position(record.position())
    {
    }

    int getEventPositionLeft() const { return position; }
    std::shared_ptr<TutorialEventMaster> getTutorialEventMaster() const { return TutorialEventMaster::get(eventId); }

private:
    std::string eventId;
    int position;
};

}
