// The stories of the raids: who may read which, and what the first reading pays.
#include "server/game/Area.h"
#include "server/game/Schedules.h"
#include "server/game/goods/Goods.h"

#include <algorithm>
#include <fmt/format.h>

namespace server {

namespace {

// An empty id counts as read, so a chapter that requires no story is open to everyone in this
// respect.
bool hasRead(const Player& player, const std::string& storyId)
{
    return storyId.empty() || player.find("raid_story_book", "raid_story_master_id", storyId);
}

// The stories or sections that carry one group number, in the order in which they are read.
std::vector<Row> listGroup(const Call& call, std::string_view kind, int group)
{
    // The kind names both table and columns: "section" reads raid_story_section_master by
    // section_group and sorts by section. Only the stories' table breaks the pattern.
    std::vector<Row> rows =
        call.tables.all(kind == "story" ? "raid_story_master" : fmt::format("raid_story_{}_master", kind));
    std::erase_if(rows, [&](const Row& row) { return row.integer(fmt::format("{}_group", kind)) != group; });
    // Rows with equal numbers keep the table's order, so the reading order stays the same from
    // call to call.
    std::ranges::stable_sort(rows, {}, [&](const Row& row) { return row.integer(kind); });
    return rows;
}

bool isOpen(const Call& call, const Row& row)
{
    return findWindow(call.tables, { row.text("schedule_master_id") }, call.now).has_value();
}

bool hasFoughtEnough(const Player& player, const Row& section)
{
    const Row battles =
        player.find("raid_battle_count", "raid_event_master_id", section.text("required_raid_event_master_id"));
    // If 10 battles are required, the tenth opens the section.
    return battles.integer("count") >= section.integer("required_raid_battle_count");
}

// A section waits for the one above it in the menu, unless that one waits for battles.
bool isReleased(const Call& call, const Row& section)
{
    const auto isUnread = [&](const Row& story) { return !hasRead(call.player, story.text("id")); };
    // It is overwritten at each open section, so only the nearest one above decides. Take A, B and
    // C in order: if B still lacks battles, C doesn't wait, even if A is unread. If B has its
    // battles but an unread story, C waits. The first open section never waits.
    bool waits = false;
    for (const Row& listed : listGroup(call, "section", section.integer("section_group"))) {
        if (!isOpen(call, listed))
            continue;
        if (listed.text("id") == section.text("id"))
            return !waits && hasFoughtEnough(call.player, section);
        waits = hasFoughtEnough(call.player, listed)
            && std::ranges::any_of(listGroup(call, "story", listed.integer("story_group")), isUnread);
    }
    // Reached when the section itself is closed, since the loop skips it.
    return false;
}

bool hasReadAllBefore(const Call& call, const Row& story)
{
    const std::vector<Row> stories = listGroup(call, "story", story.integer("story_group"));
    const auto place = std::ranges::find(stories, story.text("id"), [](const Row& each) { return each.text("id"); });
    // The range ends before the story itself, so the first of a group passes with nothing to
    // check.
    return std::all_of(stories.begin(), place, [&](const Row& each) { return hasRead(call.player, each.text("id")); });
}

Row findByGroup(const Call& call, const char* table, const char* kind, const Row& member)
{
    for (const Row& row : call.tables.all(table)) {
        if (row.integer(kind) == member.integer(kind))
            return row;
    }
    return {};
}

void requireOpen(const Call& call, const Row& story)
{
    // The way leads upwards: the story's group number finds its section, and the section's group
    // number finds the chapter.
    const Row section = findByGroup(call, "raid_story_section_master", "story_group", story);
    const Row chapter = findByGroup(call, "raid_story_chapter_master", "section_group", section);
    require(section && chapter, BAD_REQUEST, "no chapter tells that story");
    require(isOpen(call, section) && isOpen(call, chapter), OUT_OF_SCHEDULE, "the chapter is closed");
    require(hasRead(call.player, chapter.text("required_raid_story_master_id")) && isReleased(call, section)
            && hasReadAllBefore(call, story),
        BAD_REQUEST, "the story isn't open yet");
}

// Only the first reading is paid, but a repeated call is no error: its answer may have been lost.
void readStory(Call& call)
{
    const std::string id = call.params.text("raid_story_master_id");
    const Row story = call.tables.find("raid_story_master", id);
    require(story, BAD_REQUEST, "no such story");
    const std::vector<std::string> rewards = story.texts("common_reward_master_id_list");
    // This has to be asked before the book is opened below, because the book's row is what marks a
    // story as read.
    const bool isFirst = !hasRead(call.player, id);
    // A story once read skips these checks, so it can be read again after its chapter has closed.
    if (isFirst) {
        requireOpen(call, story);
        for (const std::string& reward : rewards)
            giveCommonReward(call, reward);
    }
    const Row book = call.player.open("raid_story_book", "raid_story_master_id", id);
    // A repeated call turns this to false, as that reading pays nothing.
    book.set("is_reward_gained", isFirst && !rewards.empty());
    call.send("raid_story_book", book);
}

}

Area areaOfRaidStories()
{
    return { { { "raid/story", readStory } } };
}

}
