#pragma once

#include "game/userdata/rows/RowFields.h"

namespace korvan {

// The player's standing in the duels.
class DeathPartyStatus {
public:
    explicit DeathPartyStatus(json_t* row)
        : fields(json::share(row))
    {
    }

    // A place in the event's list of grades, from 0.
    int getGrade() const { return fields.integer("grade"); }

private:
    RowFields fields;
};

}
