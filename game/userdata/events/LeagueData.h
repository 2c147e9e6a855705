#pragma once

#include "game/master/events/rankings/LeagueDefineMaster.h"
#include "game/master/events/rankings/LeagueSettingMaster.h"
#include "game/userdata/rows/RowFields.h"

namespace korvan {

// The player's standing in one season of leagues.
class LeagueData {
public:
    explicit LeagueData(JsonPtr standing = nullptr)
        : fields(std::move(standing))
    {
    }
    // As it was last stored; blank when there is none.
    static std::shared_ptr<LeagueData> get(const std::string& leagueSettingId);

    std::string getLeagueSettingId() const { return fields.text("league_setting_id"); }
    std::string getCurrentLeagueId() const { return fields.text("league_id"); }
    std::string getNextLeagueId() const { return fields.text("next_league_id"); }
    int getCurrentScore() const { return fields.integer("total_score"); }
    int getCurrentRank() const { return fields.integer("rank"); }
    long getTime() const { return fields.time("time"); } // when it reached the device

    auto getLeagueSettingMaster() const { return LeagueSettingMaster::get(getLeagueSettingId()); }
    auto getCurrentLeagueMaster() const { return LeagueDefineMaster::get(getCurrentLeagueId()); }

    // Noted by whoever opens a ranking's screen with it.
    const std::string& getRankingMasterId() const { return rankingMasterId; }
    void setRankingMasterId(std::string value) { rankingMasterId = std::move(value); }

private:
    RowFields fields;
    std::string rankingMasterId;
};

}
