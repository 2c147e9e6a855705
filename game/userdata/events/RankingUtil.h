#pragma once

#include <string>
#include <vector>

namespace korvan {

class RankingUtil {
public:
    static std::vector<std::string> getAllRankingIds();
    // Those that are open, in an open section of which a quest is unlocked.
    static std::vector<std::string> getCanPlayRankingIds();
};

}
