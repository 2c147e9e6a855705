#pragma once

#include "game/master/row/JsonRow.h"

#include <jansson.h>

namespace korvan {

// How fast the raid cost comes back during some schedules. Where rows overlap, the first in `getAll` applies.
class RaidCostRecoveryMaster
    : public JsonRow<RaidCostRecoveryMaster, MasterTypes::TYPE_RAID_COST_RECOVERY, UnknownId::NONE> {
public:
    static constexpr int DEFAULT_RECOVERY_TIME = 600;

    using JsonRow::JsonRow;

    std::string getId() const { return text("id"); }
    // None means always.
    std::vector<std::string> getScheduleMasterIdList() const { return texts("schedule_ids", ONLY_TEXTS); }

    // Seconds a point. A value that is no integer gives 0.
    int getRecoveryTime() const
    {
        const json_t* seconds = value("recovery_time");
        return !seconds || json_is_null(seconds) ? DEFAULT_RECOVERY_TIME : integer("recovery_time");
    }
};

}
