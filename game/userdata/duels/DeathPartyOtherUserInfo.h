/*
 * Keeps the opponent's JSON object and reads a field from it whenever a getter is called.
 */
#pragma once

#include "game/userdata/friends/Davozi.h"
#include "game/userdata/rows/RowFields.h"

namespace korvan {

// The opponent of a duel.
class DeathPartyOtherUserInfo {
public:
    // Shares the object, so that it stays alive after the duel's row is gone.
    explicit DeathPartyOtherUserInfo(json_t* player)
        : row(json::share(player))
    {
    }

    std::string getId() const { return RowFields(row).text("id"); }
    std::string getName() const { return RowFields(row).text("name"); }
    int getLevel() const { return RowFields(row).integer("level"); }
    long getLastAccessedAt() const { return RowFields(row).time("last_accessed_at"); }
    auto getDavozi() const { return Davozi::create(json_object_get(row.get(), "davozi")); }

private:
    JsonPtr row;
};

}
