#include "game/userdata/events/LeagueManager.h"

#include <algorithm>

namespace korvan {

void LeagueManager::clear()
{
    nextLeagues.clear();
    standings.clear();
}

void LeagueManager::setup(const std::vector<JsonPtr>& nextLeagueRows)
{
    nextLeagues.clear();
    for (const JsonPtr& row : nextLeagueRows)
        nextLeagues.emplace_back(RowFields(row).text("league_id"), RowFields(row).integer("target_rank"));
    std::ranges::stable_sort(nextLeagues, {}, &NextLeague::first);
}

void LeagueManager::pushUserLeagueData(const JsonPtr& standing)
{
    const auto data = std::make_shared<LeagueData>(standing);
    standings[data->getLeagueSettingId()] = data;
}

std::shared_ptr<LeagueData> LeagueManager::getUserLeagueData(const std::string& leagueSettingId) const
{
    return standings.contains(leagueSettingId) ? standings.at(leagueSettingId) : nullptr;
}

}
