#pragma once

#include "game/base/Json.h"
#include "game/master/orders/HomeOrderGroupMaster.h"

namespace korvan {

// Where the player stands with one group of missions.
class HomeOrderGroup {
public:
    enum State { OPEN, FINISHED };

    explicit HomeOrderGroup(json_t* row);
    static std::shared_ptr<HomeOrderGroup> create(json_t* row) { return std::make_shared<HomeOrderGroup>(row); }
    // Null for a group that the server hasn't given the player.
    static std::shared_ptr<HomeOrderGroup> get(const std::string& groupId);

    // Null for a group that the tables don't know.
    const std::shared_ptr<HomeOrderGroupMaster>& getHomeOrderGroupMaster() const { return master; }
    State getState() const { return state; }

    bool isOnSchedule() const;
    // On schedule, and no new window, such as a new day, has begun since that time.
    bool isInSameWindowAs(long time) const;
    // Known, on schedule and not finished.
    bool isUnderWay() const { return state == OPEN && isOnSchedule(); }
    // The masters of the player's groups that are.
    static std::vector<std::shared_ptr<HomeOrderGroupMaster>> getMastersUnderWay();

    JsonPtr toJson() const;
    bool save(const std::string& rowId) const;

private:
    std::shared_ptr<HomeOrderGroupMaster> master;
    State state = OPEN;
};

}
