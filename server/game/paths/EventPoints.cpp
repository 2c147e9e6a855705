/*
 * Gives points for missions cleared in the quests of a running campaign, and pays the rewards that
 * they reach. The start of a quest notes in the run whether a key opened it, and the end reads
 * that note before it adds anything. The player's row holds one campaign's id and points, so a new
 * campaign overwrites the old one's.
 */
#include "server/game/Area.h"
#include "server/game/Schedules.h"
#include "server/game/quests/QuestBooks.h"
#include "server/game/quests/Run.h"

#include <algorithm>

namespace server {

namespace {

constexpr char STANDING[] = "quest_mission_event";
constexpr char NEEDED_KEY[] = "needed_key"; // of a run

// Of the open campaigns the oldest runs; false when none is open.
Row findCampaign(const Call& call)
{
    Row running;
    const auto getOpening = [&](const Row& campaign) {
        return call.tables.find("schedule", campaign.text("schedule_id")).integer64("open_at");
    };
    for (const Row& campaign : call.tables.all("event_point")) {
        // If two campaigns opened at the same moment, the first in the table stays.
        if (isOnSchedule(call.tables, campaign, call.now) && (!running || getOpening(campaign) < getOpening(running)))
            running = campaign;
    }
    return running;
}

// Of the missions that the client names, those that the quest has.
int countPoints(const Call& call, const Run& run)
{
    int points = 0;
    // Goes through the quest's own list, so an id that the client names twice counts once, and one
    // from another quest not at all.
    for (const std::string& id : run.place.quest.texts("event_point_mission_list")) {
        if (call.params.lists("cleared_event_point_mission_list", id))
            points += call.tables.find("event_point_mission", id).integer("point_value");
    }
    return points;
}

void payReward(Call& call, const Row& reward)
{
    giveAllOrPost(call, reward);
    if (const std::string skin = reward.text("bike_skin_id"); !skin.empty())
        give(call, { Good::BikeSkin, 1, skin });
    call.answer.append("event_point_reward_master_ids", reward.text("id"));
}

// A key buys the ride, but no points.
void noteKey(Call& call, Run& run)
{
    // Asked at the start and kept in the run, so that addPoints goes by how the ride began.
    run.record.set(NEEDED_KEY, isOpenedByKey(call, run.getQuestId()));
}

// A new campaign starts at 0.
void addPoints(Call& call, Run& run)
{
    const Row campaign = findCampaign(call);
    if (!run.isWon() || !campaign.lists("quest_ids", run.getQuestId()) || run.record.flag(NEEDED_KEY))
        return;

    const Row standing = call.player.row(STANDING);
    const bool isNew = standing.text("event_point_master_id") != campaign.text("id");
    const int before = isNew ? 0 : standing.integer("point");
    const int total = before + countPoints(call, run);
    standing.set("event_point_master_id", campaign.text("id"));
    standing.set("point", total);
    call.send(STANDING, standing);

    // Set even if no reward is reached; payReward appends to it.
    call.answer.set("event_point_reward_master_ids", json::array());
    for (const std::string& id : campaign.texts("reward_ids")) {
        const Row reward = call.tables.find("event_point_reward", id);
        // Pays only what this ride has crossed, so nothing is paid twice. From 90 to 120 points,
        // rewards at 100 and 120 are paid, but one at 90 was paid before.
        if (reward && reward.integer("point") > before && reward.integer("point") <= total)
            payReward(call, reward);
    }
}

}

Area areaOfEventPoints()
{
    return { .onQuestStart = noteKey, .onQuestEnd = addPoints };
}

}
