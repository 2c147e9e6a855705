/*
 * Collects what raises a run's gains from two independent sources. findBonuses starts from the
 * defaults of RunBonuses; a run in the death party scenario first gets the percents of the
 * player's win streak, then the monthly ticket may set the two experience weights. The streak
 * fills percents and the ticket fills weights, so neither overwrites the other.
 */
#include "server/game/quests/Bonuses.h"

#include "game/master/story/ScenarioMaster.h"
#include "server/game/duels/Standing.h"

namespace server {

namespace {

void addStreak(const Call& call, korvan::RunBonuses& bonuses)
{
    const std::vector<Row> standings = call.player.rows("dp_status");
    const std::vector<Row> duels = call.player.rows("dp_current");
    // A streak counts from two wins on; below that, or without a row in either table, the bonuses
    // stay as they came in.
    if (standings.empty() || duels.empty() || standings.front().integer("continuous_win_count") < 2)
        return;

    bonuses.wins = standings.front().integer("continuous_win_count");
    const Row event = call.tables.find("death_party", duels.front().text("death_party_master_id"));
    const Row streaks =
        call.tables.find("death_party_continuous_win_bonus", event.text("continuous_win_bonus_master_id"));
    const Row step = findStreakStep(streaks, bonuses.wins);
    bonuses.sc1Percent = step.integer("sc1_ratio");
    bonuses.userExperiencePercent = step.integer("user_experience_ratio");
    bonuses.unitExperiencePercent = step.integer("unit_experience_ratio");
}

// Of several valid tickets the newest counts, as the shop tells its buyers.
Row findTicket(const Call& call)
{
    Row latest;
    for (const Row& ticket : call.player.rows("monthly_ticket")) {
        // Both ends of the period are included. Of two tickets that began together, the strict
        // comparison keeps the first.
        if (ticket.time("ticket_start_datetime") <= call.now && call.now <= ticket.time("ticket_end_datetime")
            && ticket.time("ticket_start_datetime") > latest.time("ticket_start_datetime"))
            latest = ticket;
    }
    return call.tables.find("monthly_ticket", latest.text("amenity_label"));
}

}

korvan::RunBonuses findBonuses(const Call& call, const Run& run)
{
    korvan::RunBonuses bonuses;
    if (run.place.scenario.text("id") == korvan::ScenarioMaster::DEATH_PARTY_SCENARIO_ID)
        addStreak(call, bonuses);
    const Row ticket = findTicket(call);
    // Leaving here keeps the streak's part, which is already in the bonuses.
    if (!ticket.lists("exp_chapter_master_ids", run.place.chapter.text("id")))
        return bonuses;
    if (!ticket.text("user_exp_message").empty())
        bonuses.userExperienceWeight = float(ticket.number("user_exp_weight"));
    if (!ticket.text("unit_exp_message").empty())
        bonuses.unitExperienceWeight = float(ticket.number("unit_exp_weight"));
    return bonuses;
}

}
