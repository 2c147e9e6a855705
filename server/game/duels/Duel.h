#pragma once

#include "game/userdata/duels/DeathPartyCurrent.h"
#include "server/game/quests/Run.h"

namespace server {

// One duel of two players. Both share its record, and each player's "dp_current" is a view of it. Nothing watches the
// clock: whoever looks at a duel settles what has run out by then.
//
//   "id", "event", "quest_id", "timeout"
//   "host" and "guest", each with:
//     "user_id", "status", "result", "score", "difficulty"
//     "units", "laps"   the deck that rides, and when its enemies fell
//     "before"          the standing with which the player went in
//     "after"           the medals that the duel leaves
//     "gains"           what the ride has yielded, of which a bonus is a share
class Duel {
public:
    using Status = korvan::DeathPartyCurrent::MatchingStatus;
    using Result = korvan::DeathPartyCurrent::Result;

    // What a ride has brought a side.
    struct Ride {
        int64_t score = 0;
        int difficulty = 0;
        std::vector<int> laps = {};
    };

    Duel() = default;

    // The one that the player is in, as of now; false for none. A sample rider, who may be in many, is in none here.
    static Duel findOf(const Call& call, const Player& player);

    static Duel open(const Call& call, const Player& host, const Player& guest, const std::string& questId);

    explicit operator bool() const { return bool(record); }

    std::string getId() const { return record.text("id"); }
    std::string getEventId() const { return record.text("event"); }
    std::string getQuestId() const { return record.text("quest_id"); }
    int getTimeout() const { return record.integer("timeout"); }

    bool isHost(const Player& player) const { return host.text("user_id") == player.id; }
    Row getSide(const Player& player) const { return isHost(player) ? host : guest; }
    Row getOtherSide(const Player& player) const { return isHost(player) ? guest : host; }
    Status getStatus(const Player& player) const { return Status(getSide(player).integer("status")); }

    // Its steps. The caller has checked that they are due.
    void inviteGuest(const Call& call, const Ride& ride) const;
    void accept(const Call& call, std::time_t at) const;
    void compare(const Call& call, const Ride& ride) const;
    void endWithoutGuest(const Call& call, Result reason) const;
    void callOff(const Call& call) const;
    void leave(const Call& call, const Player& player) const;

    // The player's "dp_current".
    Row describeFor(const Call& call, const Player& player) const;

private:
    explicit Duel(const Row& record);

    void settle(const Call& call) const;
    void answerAsRival(const Call& call) const;
    void move(Status status, std::time_t timeout) const;
    int getLimit(const Call& call, const char* phase) const;
    void decide(const Call& call, const Row& winner, const Row& loser) const;

    Row record;
    Row host;
    Row guest;
};

}
