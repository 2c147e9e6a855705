/*
 * Reads the player's stored standing for a season of leagues, and wraps the last row found, or
 * none, in a LeagueData.
 */
#include "game/userdata/events/LeagueData.h"

#include "game/userdata/UserData.h"

namespace korvan {

std::shared_ptr<LeagueData> LeagueData::get(const std::string& leagueSettingId)
{
    UserData* player = UserData::getInstance();
    const std::string type = UserData::getTypeOfLeague(leagueSettingId);
    // The season's type has to be registered before its rows are looked up.
    if (!player->isRegistered(type))
        player->registerCreaterAndCacheRankingDataByType(type);

    const auto standings = player->findRows(type);
    return std::make_shared<LeagueData>(standings.empty() ? nullptr : standings.back());
}

}
