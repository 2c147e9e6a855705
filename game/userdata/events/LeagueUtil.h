#pragma once

#include "game/userdata/events/LeagueData.h"

namespace korvan {

class RankingMaster;

// The player's standing, and the pictures of leagues. No standing, or a league that the tables don't have, gives "".
class LeagueUtil {
public:
    // The latest that the device knows of; null for a ranking without leagues.
    static std::shared_ptr<LeagueData> findStanding(const RankingMaster& ranking);

    static std::string getBadgePath(const std::shared_ptr<LeagueData>& standing);
    static std::string getBackgroundPath(const std::shared_ptr<LeagueData>& standing);
    static std::string getNextBadgePath(const std::shared_ptr<LeagueData>& standing);

    // Of all leagues of a season.
    static std::vector<std::string> getBadgePathList(const std::string& leagueSettingId);
    static std::vector<std::string> getBackgroundPathList(const std::string& leagueSettingId);
};

}
