#pragma once

#include "game/userdata/clock/Time.h"

#include <memory>
#include <string>
#include <vector>

namespace korvan {

class SectionMaster;

enum class InvasionScheduleState {
    NONE, // no schedule that the tables know
    IN_SCHEDULE, // one is open; so is an empty list
    SCHEDULED, // one opens later
    QUEST_OPENED, // none is open, but the player has opened the section's quest
    CLOSED, // none opens again
};

// What a list of schedules comes to at this moment. Time::NEVER stands for no time.
struct InvasionUtilData {
    std::shared_ptr<SectionMaster> section; // null for a plain list
    std::vector<std::string> scheduleIds; // the highest number first
    int sectionId = 0;
    InvasionScheduleState state = InvasionScheduleState::NONE;
    long openAt = Time::NEVER; // when the open window began, or the player opened the quest
    long nextCloseAt = Time::NEVER; // of the open window, or else of the next
    long nextOpenAt = Time::NEVER;
};

}
