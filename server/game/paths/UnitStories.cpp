#include "server/game/Area.h"
#include "server/game/Schedules.h"
#include "server/game/quests/QuestBooks.h"

namespace server {

namespace {

constexpr int DONE = 2; // the status of a story that was read, and of an artifact that was gained

bool hasRead(const Player& player, const std::string& storyId)
{
    return player.find("unit_novel_book", "unit_novel_master_id", storyId).integer("status") == DONE;
}

// One of the units or artifacts is enough, but all of the quests and stories are needed.
bool isReleased(const Player& player, const Row& condition)
{
    const auto units = condition.texts("unit_master_ids");
    const auto artifacts = condition.texts("artifact_master_ids");
    const auto hasUnit = [&](const std::string& id) {
        return player.find("unit_book", "unit_master_id", id).text("status") == "gained";
    };
    const auto hasArtifact = [&](const std::string& id) {
        return player.find("artifact_book", "artifact_master_id", id).integer("status") == DONE;
    };
    return ((units.empty() && artifacts.empty()) || std::ranges::any_of(units, hasUnit)
               || std::ranges::any_of(artifacts, hasArtifact))
        && std::ranges::all_of(condition.texts("quest_master_ids"), [&](auto& id) { return isCleared(player, id); })
        && std::ranges::all_of(condition.texts("unit_novel_master_ids"), [&](auto& id) { return hasRead(player, id); });
}

void payReward(Call& call, const Row& reward)
{
    giveAllOrPost(call, reward);
    if (const Row unit = reward.object("unit"))
        giveOrPost(call, { Good::Unit, unit.integer("count"), unit.text("unit_master_id"), unit.integer("level") });
    if (const Row ticket = reward.object("gacha_ticket"))
        give(call, { Good::GachaTicket, ticket.integer("count"), ticket.text("gacha_ticket_master_id") });
}

// Only the first reading is paid, but a repeated call is no error: its answer may have been lost.
void readStory(Call& call)
{
    const std::string id = call.params.text("unit_novel_master_id");
    const Row story = call.tables.find("unit_novel", id);
    require(story, BAD_REQUEST, "no such story");
    if (!hasRead(call.player, id)) {
        require(isOnSchedule(call.tables, story, call.now), OUT_OF_SCHEDULE, "the story isn't out");
        require(isReleased(call.player, story.object("release_condition")), BAD_REQUEST, "the story isn't released");
        payReward(call, story.object("reward"));
    }
    const Row book = call.player.open("unit_novel_book", "unit_novel_master_id", id);
    book.set("status", DONE);
    call.send("unit_novel_book", book);
}

}

Area areaOfUnitStories()
{
    return { { { "unit_novel/read", readStory } } };
}

}
