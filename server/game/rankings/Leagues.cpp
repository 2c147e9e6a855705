/*
 * Divides the riders of a ranking into leagues by their places. listSteps turns the leagues'
 * percentages into last places, and both findLeagueAt and listNextLeagues read these steps, so for
 * the same number of riders the target shown to the client is the one that counts.
 * getLeagueStanding keeps the player's own row.
 */
#include "server/game/rankings/Leagues.h"

#include <algorithm>

namespace server {

namespace {

struct Step {
    std::string leagueId;
    int lastRank;
};

std::vector<Step> listSteps(const Call& call, const Row& ranking, int riderCount)
{
    std::vector<Step> steps;
    int percent = 0;
    const Row season = call.tables.find("league_setting", ranking.text("league_setting_id"));
    for (const std::string& id : season.texts("league_ids")) {
        percent += call.tables.find("league_define", id).integer("user_ratio");
        // The percentages add up: with 20 riders, 10, 30 and 60 percent end at places 2, 8 and 20.
        // With 3 riders the first league would end at 0, and the minimum lifts that to 1.
        steps.push_back({ id, std::max(riderCount * percent / 100, static_cast<int>(steps.size()) + 1) });
    }
    return steps;
}

}

std::string findLeagueAt(const Call& call, const Row& ranking, int rank, int riderCount)
{
    const auto steps = listSteps(call, ranking, riderCount);
    if (steps.empty())
        return "";
    const auto step = std::ranges::find_if(steps, [=](const Step& each) { return rank <= each.lastRank; });
    // Percentages that add up to less than 100 leave places behind the last step, and these fall
    // to the last league.
    return step == steps.end() ? steps.back().leagueId : step->leagueId;
}

Row getLeagueStanding(const Call& call, const Row& ranking)
{
    const std::string seasonId = ranking.text("league_setting_id");
    if (seasonId.empty())
        return {};
    const Row standing = call.player.open(LEAGUE_STANDING, "league_setting_id", seasonId);
    // The row is filled once; later calls find a league in it and leave it as it is.
    if (!standing.has("league_id")) {
        const auto leagues = call.tables.find("league_setting", seasonId).texts("league_ids");
        const std::string last = leagues.empty() ? "" : leagues.back();
        standing.set("league_id", last);
        standing.set("next_league_id", last);
        standing.set("rank", 0);
        standing.set("total_score", 0);
    }
    return standing;
}

korvan::JsonPtr listNextLeagues(const Call& call, const Row& ranking, int riderCount)
{
    auto leagues = json::array();
    for (const Step& step : listSteps(call, ranking, riderCount))
        json::append(leagues, json::object({ { "league_id", step.leagueId }, { "target_rank", step.lastRank } }));
    return leagues;
}

}
