#pragma once

#include "game/userdata/rows/RowFields.h"

namespace korvan {

// Where the player's running duel stands, as of the server's last word.
class DeathPartyCurrent {
public:
    enum MatchingStatus { INVITATION_PENDING = 2, RUNNING = 3, RESULT_READY = 4 };

    explicit DeathPartyCurrent(json_t* row)
        : fields(json::share(row))
    {
    }

    std::string getDeathPartyMasterId() const { return fields.text("death_party_master_id"); }
    bool isHost() const { return fields.integer("host") == 1; }
    int getMatchingStatus() const { return fields.integer("matching_status"); }
    // When the invitation, or the duel, runs out.
    int getMatchingTimeout() const { return fields.integer("matching_timeout"); }

    bool isReceiveInvite() const;
    bool isVisibleResultBadge() const;
    bool isVisibleTimeAtHome() const { return !isHost() && getMatchingStatus() == RUNNING; }

private:
    RowFields fields;
};

}
