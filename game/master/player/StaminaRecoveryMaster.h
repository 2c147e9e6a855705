#pragma once

#include "game/master/row/JsonRow.h"

#include <jansson.h>

namespace korvan {

// How fast stamina comes back during some schedules. Where rows overlap, the first in `getAll` applies.
class StaminaRecoveryMaster : public JsonRow<StaminaRecoveryMaster, MasterTypes::TYPE_STAMINA_RECOVERY> {
public:
    using JsonRow::JsonRow;

    static constexpr int DEFAULT_RECOVERY_TIME = 600;

    std::string getID() const { return text("id"); }
    // Seconds a point.
    int getRecoveryTime() const
    {
        const json_t* seconds = value("recovery_time");
        return !seconds || json_is_null(seconds) ? DEFAULT_RECOVERY_TIME : integer("recovery_time");
    }
    // None means always.
    std::vector<std::string> getSchedules() const
    {
        return texts("schedule_ids", { .stopAtNull = true, .skipOthers = true });
    }
};

}
