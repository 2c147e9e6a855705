#pragma once

#include "game/userdata/events/RankingDetail.h"

namespace korvan {

// One list of a ranking as the device has it: the player's group, or the best of all.
class Ranking {
public:
    // Never null.
    static std::shared_ptr<Ranking> get(const std::string& rankingId);
    static std::shared_ptr<Ranking> getTop(const std::string& rankingId);

    // Null for a player who isn't in this list.
    std::shared_ptr<RankingDetail> getDetailByUserId(const std::string& userId) const;
    std::shared_ptr<RankingTopDetail> getTopDetailByUserId(const std::string& userId) const;

    // Whether a window of the ranking's schedules has ended since the list reached the device.
    bool isOutdated(const std::vector<std::string>& scheduleIds) const;

    const std::vector<std::string>& getSortedUserIds() const { return sortedUserIds; } // by rank
    std::string getUserIdByRank(int rank) const { return userIdsByRank.contains(rank) ? userIdsByRank.at(rank) : ""; }

private:
    template <class Entry>
    void read(const std::string& rankingId, std::map<std::string, std::shared_ptr<Entry>>& byUserId);

    std::map<std::string, std::shared_ptr<RankingDetail>> details;
    std::map<std::string, std::shared_ptr<RankingTopDetail>> topDetails;
    std::vector<std::string> sortedUserIds;
    std::map<int, std::string> userIdsByRank;
};

}
