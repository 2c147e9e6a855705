#pragma once

#include "game/userdata/rows/UserRow.h"

namespace korvan {

// The player's standing in the duels.
class DeathPartyStatus : public UserRow<DeathPartyStatus, UserData::TYPE_DEATH_PARTY_STATUS> {
public:
    using UserRow::UserRow;

    std::string getId() const { return text("id"); }
    int getWinCount() const { return integer("win_count"); }
    int getLoseCount() const { return integer("lose_count"); }
    int getContinuousWinCount() const { return integer("continuous_win_count"); }
    int getContinuousLoseCount() const { return integer("continuous_lose_count"); }
    // A place in the event's list of grades, from 0.
    int getGrade() const { return integer("grade"); }
    int getGoldMedal() const { return integer("gold_medal"); }
    int getSilverMedal() const { return integer("silver_medal"); }
    // The ids of the grade rewards received.
    std::vector<std::string> getRewards() const { return texts("reward_data"); }

    bool save() const { return saveAs(getId()); }
};

}
