#pragma once

#include "server/game/Call.h"

// The leagues of a ranking. Each takes its share of all riders, the first league the best of them; who joins starts in
// the last. A ranking without leagues has "" for a league.
namespace server {

constexpr char LEAGUE_STANDING[] = "user_ranking_league";

// To which a place among so many riders leads.
std::string findLeagueAt(const Call& call, const Row& ranking, int rank, int riderCount);

// The player's row in the leagues of the ranking; false when it has none.
Row getLeagueStanding(const Call& call, const Row& ranking);

// "next_league_list": the last place that leads to each league.
korvan::JsonPtr listNextLeagues(const Call& call, const Row& ranking, int riderCount);

}
