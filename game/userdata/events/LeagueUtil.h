#pragma once

#include "game/userdata/events/LeagueData.h"

namespace korvan {

// The pictures of leagues. No standing, or a league that the tables don't have, gives "".
class LeagueUtil {
public:
    static std::string getBadgePath(const std::shared_ptr<LeagueData>& standing);
    static std::string getBackgroundPath(const std::shared_ptr<LeagueData>& standing);
    static std::string getNextBadgePath(const std::shared_ptr<LeagueData>& standing);

    // Of all leagues of a season.
    static std::vector<std::string> getBadgePathList(const std::string& leagueSettingId);
    static std::vector<std::string> getBackgroundPathList(const std::string& leagueSettingId);
};

}
