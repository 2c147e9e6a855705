#pragma once

#include "game/userdata/rows/UserRow.h"

namespace korvan {

// How many scratches the player's draws have brought for one campaign.
class ScratchLotteryCount : public UserRow<ScratchLotteryCount, UserData::TYPE_SCRATCH_LOTTERY_COUNT> {
public:
    using UserRow::UserRow;

    std::string getScratchMasterId() const { return text("scratch_master_id"); }
    int getSingleCount() const { return integer("single"); }
    int getMultipleCount() const { return integer("multiple"); }
};

}
