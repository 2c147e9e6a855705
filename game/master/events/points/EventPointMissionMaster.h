#pragma once

#include "game/master/row/PackedRow.h"
#include "game/master/schema/events_rows.h"

namespace korvan {

// A condition on a run that earns further event points.
class EventPointMissionMaster : public PackedRow<EventPointMissionMaster, rows::EventPointMission> {
public:
    enum MissionType {
        UNKNOWN = -1,
        CHAIN,
        TIME,
        NUM_OF_UNITS,
        DIFFICULTY,
        LIMIT_TEAMRACE,
        LIMIT_TEAMELEMENT,
        LIMIT_UNITCOST,
        LIMIT_TEAMCOST,
        NO_MISS,
        NO_DAMAGE,
        LESS_CHAIN,
        MAX_DAMAGE,
        UNUSED_SKILL,
        HOST,
        COMPOSITE,
        DECK_RULE,
    };

    using PackedRow::PackedRow;

    std::string getID() const { return row.id(); }
    std::string getName() const { return row.name(); }
    MissionType getMissionType() const;
    int getMissionValue() const { return row.mission_value(); }
    std::vector<std::string> getMissionValueExtra() const { return row.mission_value_extra(); }
    int getPointValue() const { return row.point_value(); }
};

}
