/*
 * Lets a list show quest missions and event-point missions side by side. The overload of create
 * that is called decides which of the two pointers is set, and both copy the mission's ID, so that
 * it can be read without knowing the kind. The state isn't worked out here: whoever builds the
 * list sets it.
 */
#pragma once

#include "game/master/events/points/EventPointMissionMaster.h"
#include "game/master/quests/missions/QuestMissionMaster.h"

namespace korvan {

// One line of a list of missions: a quest's mission or an event-point mission, and how the player stands with it.
class MissionData {
public:
    enum MissionState { NOT_ACHIEVED, QUEST_MISSION_ACHIEVED, EVENT_POINT_MISSION_ACHIEVED, ACHIEVED_BEFORE };

    static std::shared_ptr<MissionData> create(std::shared_ptr<QuestMissionMaster> mission)
    {
        auto line = std::make_shared<MissionData>();
        // The ID is taken before the move, which leaves the parameter null. A null mission gives a
        // line with an empty ID.
        line->missionId = mission ? mission->getID() : "";
        line->questMission = std::move(mission);
        return line;
    }

    static std::shared_ptr<MissionData> create(std::shared_ptr<EventPointMissionMaster> mission)
    {
        auto line = std::make_shared<MissionData>();
        line->missionId = mission ? mission->getID() : "";
        line->eventPointMission = std::move(mission);
        return line;
    }

    MissionState getMissionState() const { return state; }
    void setMissionState(MissionState value) { state = value; }
    const std::string& getMissionId() const { return missionId; }
    // One of the two is null.
    const std::shared_ptr<QuestMissionMaster>& getQuestMission() const { return questMission; }
    const std::shared_ptr<EventPointMissionMaster>& getEventPointMission() const { return eventPointMission; }

private:
    // A new line counts as not achieved until setMissionState is called.
    MissionState state = NOT_ACHIEVED;
    std::string missionId;
    std::shared_ptr<QuestMissionMaster> questMission;
    std::shared_ptr<EventPointMissionMaster> eventPointMission;
};

}
