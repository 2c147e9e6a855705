/*
 * Reads one point-earning mission from its packed row, pairing a condition with the points it
 * gives.
 */
#pragma once

#include "game/master/quests/missions/MissionType.h"
#include "game/master/row/PackedRow.h"
#include "game/master/schema/events_rows.h"

namespace korvan {

// A condition on a run that earns further event points.
class EventPointMissionMaster : public PackedRow<EventPointMissionMaster, rows::EventPointMission> {
public:
    using PackedRow::PackedRow;

    std::string getID() const { return row.id(); }
    std::string getName() const { return row.name(); }
    // The row's value is converted on each call, while the mission's number and extra strings are
    // passed on as they are.
    MissionType getMissionType() const { return convertToMissionType(row.mission_type()); }
    int getMissionValue() const { return row.mission_value(); }
    std::vector<std::string> getMissionValueExtra() const { return row.mission_value_extra(); }
    int getPointValue() const { return row.point_value(); }
};

}
