#pragma once

#include "game/userdata/rows/UserRow.h"

namespace korvan {

// What raid battles are paid with, as it stood at a time. It regenerates from then on.
class RaidCost : public UserRow<RaidCost, UserData::TYPE_RAID_COST> {
public:
    static constexpr int MAX_COST = 20; // items may raise it higher

    using UserRow::UserRow;
    static std::shared_ptr<RaidCost> get() { return getOwn(); }

    int getCost() const { return integer("cost"); }
    std::string getUpdatedAt() const { return getSource() ? text("cost_updated_at") : "0"; }
};

}
