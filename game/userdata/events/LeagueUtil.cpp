/*
 * Finds the player's standing for a ranking and looks up league pictures for it. The public
 * picture methods mostly differ in which getter of LeagueDefineMaster they pass on. Two helpers do
 * the work: one picks the league that the standing names, the other walks through all leagues of a
 * season.
 */
#include "game/userdata/events/LeagueUtil.h"

#include "game/master/events/rankings/RankingMaster.h"
#include "game/userdata/events/LeagueManager.h"

namespace korvan {

namespace {

using Picture = std::string (LeagueDefineMaster::*)() const;

std::vector<std::shared_ptr<LeagueDefineMaster>> leaguesOf(const std::string& leagueSettingId)
{
    // An unknown season is treated as one without leagues, so callers get an empty list.
    const auto season = LeagueSettingMaster::get(leagueSettingId);
    return getExisting<LeagueDefineMaster>(season ? season->getLeagueIDs() : std::vector<std::string>());
}

std::string ofCurrentLeague(const std::shared_ptr<LeagueData>& standing, Picture picture)
{
    if (!standing)
        return "";
    // The current league is searched for among those of its own season, so an id from another
    // season gives "".
    for (const auto& league : leaguesOf(standing->getLeagueSettingId()))
        if (league->getID() == standing->getCurrentLeagueId())
            return (*league.*picture)();
    return "";
}

std::vector<std::string> ofAllLeagues(const std::string& leagueSettingId, Picture picture)
{
    std::vector<std::string> paths;
    for (const auto& league : leaguesOf(leagueSettingId))
        paths.push_back((*league.*picture)());
    return paths;
}

}

std::shared_ptr<LeagueData> LeagueUtil::findStanding(const RankingMaster& ranking)
{
    const std::string seasonId = ranking.getLeagueSettingId();
    if (seasonId.empty())
        return nullptr;
    auto standing = LeagueManager::getInstance()->getUserLeagueData(seasonId);
    // What arrived since the start-up goes before the stored row. The fallback makes an object
    // even without a row, so the standing isn't null below.
    if (!standing)
        standing = LeagueData::get(seasonId);
    // A standing from the manager is shared: the ranking noted here shows for all its holders
    // until another call replaces it.
    standing->setRankingMasterId(ranking.getId());
    return standing;
}

std::string LeagueUtil::getBadgePath(const std::shared_ptr<LeagueData>& standing)
{
    return ofCurrentLeague(standing, &LeagueDefineMaster::getBadgePath);
}

std::string LeagueUtil::getBackgroundPath(const std::shared_ptr<LeagueData>& standing)
{
    return ofCurrentLeague(standing, &LeagueDefineMaster::getBgPath);
}

std::string LeagueUtil::getNextBadgePath(const std::shared_ptr<LeagueData>& standing)
{
    // The next league is looked up directly by its id, not through the season's list.
    const auto league = standing ? LeagueDefineMaster::get(standing->getNextLeagueId()) : nullptr;
    return league ? league->getBadgePath() : "";
}

std::vector<std::string> LeagueUtil::getBadgePathList(const std::string& leagueSettingId)
{
    return ofAllLeagues(leagueSettingId, &LeagueDefineMaster::getBadgePath);
}

std::vector<std::string> LeagueUtil::getBackgroundPathList(const std::string& leagueSettingId)
{
    return ofAllLeagues(leagueSettingId, &LeagueDefineMaster::getBgPath);
}

}
