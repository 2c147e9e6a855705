/*
 * Turns reward rows, which only know their last rank, into brackets with a first and a last one.
 * The rows come from the ranking itself or from a league.
 */
#include "game/screens/events/rankings/rankRewards.h"

#include "game/base/leadingNumber.h"
#include "game/master/events/rankings/RankingMaster.h"
#include "game/master/row/Relations.h"
#include "game/userdata/events/LeagueData.h"

#include <algorithm>

namespace korvan {

namespace {

std::shared_ptr<LeagueDefineMaster> findLeague(const RankingMaster& ranking, const LeagueData& standing)
{
    if (auto league = standing.getCurrentLeagueMaster())
        return league;
    const auto season = LeagueSettingMaster::get(ranking.getLeagueSettingId());
    const auto ids = season ? season->getLeagueIDs() : std::vector<std::string>();
    // A larger leading number means a lower league, so the maximum is the lowest. Without ids
    // there is none, and the list of rewards stays empty.
    const auto lowest = std::ranges::max_element(ids, {}, leadingNumber<int>);
    return lowest == ids.end() ? nullptr : LeagueDefineMaster::get(*lowest);
}

}

std::vector<RankReward> listRankRewards(const RankingMaster& ranking, const std::shared_ptr<LeagueData>& standing)
{
    std::vector<std::shared_ptr<RankingRewardRow>> rows;
    if (!standing) {
        for (const int rank : ranking.getSortedRankingList())
            rows.push_back(ranking.getRankingRewardByRanking(rank));
    } else if (const auto league = findLeague(ranking, *standing)) {
        rows = getExisting<RankingRewardRow>(league->getRewardIDs());
        // Each bracket starts after the border before it, so the rows must ascend.
        std::ranges::stable_sort(rows, {}, &RankingRewardRow::getBorder);
    }

    std::vector<RankReward> rewards;
    int lastRank = 0;
    bool hasMedal = true;
    for (const auto& row : rows) {
        // Borders 1, 2, 3 and 10 give three single ranks with medals, then 4 to 10 without. Once
        // lost, the medal does not return, even for a single rank 11.
        hasMedal = hasMedal && row->getBorder() - lastRank < 2;
        rewards.push_back({ row, lastRank + 1, row->getBorder(), hasMedal });
        lastRank = row->getBorder();
    }
    return rewards;
}

}
