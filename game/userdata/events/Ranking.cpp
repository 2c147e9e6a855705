/*
 * Builds one list of a ranking from the stored rows. Both factories go through the same read,
 * which fills the map of entries by user and the two indexes by rank; they differ only in the
 * entry type and so in the map that is filled.
 */
#include "game/userdata/events/Ranking.h"

#include "game/userdata/clock/Schedule.h"
#include "game/userdata/clock/Time.h"

#include <algorithm>

namespace korvan {

template <class Entry>
void Ranking::read(const std::string& rankingId, std::map<std::string, std::shared_ptr<Entry>>& byUserId)
{
    auto entries = Entry::getAll(rankingId);
    // The order of sortedUserIds comes from this sort. Players with equal ranks keep the order in
    // which they were read.
    std::ranges::stable_sort(entries, {}, &Entry::getRank);
    for (const auto& entry : entries) {
        const std::string userId = entry->getUserId();
        byUserId[userId] = entry;
        sortedUserIds.push_back(userId);
        // If two players share rank 3, both are in sortedUserIds, but rank 3 leads to the later
        // one.
        userIdsByRank[entry->getRank()] = userId;
    }
}

std::shared_ptr<Ranking> Ranking::get(const std::string& rankingId)
{
    auto ranking = std::make_shared<Ranking>();
    ranking->read(rankingId, ranking->details);
    return ranking;
}

std::shared_ptr<Ranking> Ranking::getTop(const std::string& rankingId)
{
    auto ranking = std::make_shared<Ranking>();
    ranking->read(rankingId, ranking->topDetails);
    return ranking;
}

std::shared_ptr<RankingDetail> Ranking::getDetailByUserId(const std::string& userId) const
{
    return details.contains(userId) ? details.at(userId) : nullptr;
}

std::shared_ptr<RankingTopDetail> Ranking::getTopDetailByUserId(const std::string& userId) const
{
    return topDetails.contains(userId) ? topDetails.at(userId) : nullptr;
}

bool Ranking::isOutdated(const std::vector<std::string>& scheduleIds) const
{
    const long now = Time::now();
    // One entry from another period is enough; without details the answer is false.
    return std::ranges::any_of(details, [&](const auto& idAndEntry) {
        return !Schedule::isInSamePeriod(idAndEntry.second->getTime(), now, scheduleIds);
    });
}

}
