// What the server counts for a player in the raids. `get` gives null until it has counted anything.
#pragma once

#include "game/userdata/rows/UserRow.h"

namespace korvan {

class RaidPoint : public UserRow<RaidPoint, UserData::TYPE_RAID_POINT> {
public:
    static constexpr int MAX_WEEKLY_RAID_POINT = 10000;
    static constexpr int MAX_DAILY_RAID_POINT = 99999; // shown beside the total

    using UserRow::UserRow;
    static std::shared_ptr<RaidPoint> get() { return getOwn(); }

    int getTotal() const { return integer("total"); }
    int getWeekly() const { return integer("weekly"); }
};

class RaidFinished : public UserRow<RaidFinished, UserData::TYPE_RAID_FINISHED> {
public:
    using UserRow::UserRow;
    static std::shared_ptr<RaidFinished> get() { return getOwn(); }

    int getCount() const { return integer("raid_finished"); }
};

// How often an incubator's reward has been collected.
class RaidIncubatorEarnCount : public UserRow<RaidIncubatorEarnCount, UserData::TYPE_RAID_INCUBATOR_EARN_COUNT> {
public:
    using UserRow::UserRow;

    std::string getRaidIncubatorMasterId() const { return text("raid_incubator_master_id"); }
    int getCount() const { return integer("count"); }
};

}
