#pragma once

#include "server/game/Call.h"

#include <optional>

namespace server {

// One window of a ranking, with each rider's best ride in it. The sample riders have been there before everybody else.
// A later term starts anew, and an earlier one stays as its last second has left it.
class RankingTerm {
public:
    // Nothing while the ranking is closed.
    static std::optional<RankingTerm> findOpen(const Call& call, const Row& ranking);
    RankingTerm(const Call& call, const Row& ranking, std::time_t start);

    // The best first; of equal scores, the earlier. Each is a copy that knows its "rank". An empty group means all.
    std::vector<Row> list(const std::string& groupId = "") const;

    // A rider's deck as it was ridden; false for one who isn't in the term.
    Row findDeck(const std::string& userId) const;

    // In place of the rider's earlier entry.
    void enter(const Row& entry, const Row& deck) const;

    const std::time_t start;

private:
    void addSampleRiders(const Row& ranking) const;

    const Call& call;
    Row record;
};

}
