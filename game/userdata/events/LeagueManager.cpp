/*
 * Keeps the league rows handed to it in memory: the next leagues as a sorted list, the standings
 * by season id.
 */
#include "game/userdata/events/LeagueManager.h"

#include "game/userdata/player/OfPlayer.h"

#include <algorithm>

namespace korvan {

LeagueManager* LeagueManager::getInstance()
{
    static auto* instance = new OfPlayer<LeagueManager>;
    return &**instance;
}

void LeagueManager::setup(const std::vector<JsonPtr>& nextLeagueRows)
{
    // Each setup replaces the list instead of adding to it.
    nextLeagues.clear();
    for (const JsonPtr& row : nextLeagueRows)
        nextLeagues.emplace_back(RowFields(row).text("league_id"), RowFields(row).integer("target_rank"));
    std::ranges::stable_sort(nextLeagues, {}, &NextLeague::first);
}

void LeagueManager::pushUserLeagueData(const JsonPtr& standing)
{
    const auto data = std::make_shared<LeagueData>(standing);
    // A later standing for the same season takes the place of the earlier one.
    standings[data->getLeagueSettingId()] = data;
}

std::shared_ptr<LeagueData> LeagueManager::getUserLeagueData(const std::string& leagueSettingId) const
{
    return standings.contains(leagueSettingId) ? standings.at(leagueSettingId) : nullptr;
}

}
