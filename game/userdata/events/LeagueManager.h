#pragma once

#include "game/userdata/events/LeagueData.h"

#include <map>

namespace korvan {

// What the server has said about the player's leagues since the start-up. Engine thread only.
class LeagueManager {
public:
    using NextLeague = std::pair<std::string, int>; // a league's id, and the rank that leads to it

    static LeagueManager* getInstance();

    void setup(const std::vector<JsonPtr>& nextLeagueRows);
    const std::vector<NextLeague>& getNextLeagueData() const { return nextLeagues; } // in the byte order of the ids

    void pushUserLeagueData(const JsonPtr& standing);
    // Null when none has arrived: LeagueData::get has the stored one.
    std::shared_ptr<LeagueData> getUserLeagueData(const std::string& leagueSettingId) const;

private:
    std::vector<NextLeague> nextLeagues;
    std::map<std::string, std::shared_ptr<LeagueData>> standings;
};

}
