#pragma once

#include "game/userdata/rows/RowFields.h"

namespace korvan {

class Unit2;

// Another player, who has taken one of the player's units along on a quest.
class SupportedUser {
public:
    explicit SupportedUser(json_t* row);

    std::string getID() const { return fields.text("id"); }
    std::string getName() const { return fields.text("name"); }
    int getLevel() const { return fields.integer("level"); }
    long getLastAccessedAt() const { return fields.time("last_accessed_at"); }
    bool getFriend() const { return fields.truth("friend"); }
    // Null when the row has none.
    const std::shared_ptr<Unit2>& getLeaderUnit() const { return leaderUnit; }

private:
    RowFields fields;
    std::shared_ptr<Unit2> leaderUnit;
};

}
