/*
 * Opens a section of quests for a player who holds enough memories. The request is checked against
 * the section's requirement, its schedule and the player's quest books, and the section's id then
 * joins a list in the player's row.
 */
#include "server/game/Area.h"
#include "server/game/Schedules.h"
#include "server/game/quests/QuestBooks.h"

namespace server {

namespace {

constexpr char UNLOCKED[] = "unlocked_section_master_ids";

// The memories are a threshold, and stay with the player. A repeat is answered as the first call was.
void unlockSection(Call& call)
{
    const std::string id = call.params.text("section_master_id");
    const Row section = call.tables.find("section", id);
    const auto quests = section.texts("quest_list");
    const int required = section.integer("required_kioku");
    // A section that requires no memories or has no quests isn't one to be opened by this path,
    // and the test for an empty list must precede front().
    require(required > 0 && !quests.empty() && findBook(call.player, quests.front()), NOT_OPEN, "it can't be opened");
    require(isOnSchedule(call.tables, section, call.now), OUT_OF_SCHEDULE, "the section is out of schedule");
    require(countHeld(call, Good::Kioku) >= required, NOT_OPEN, "too few memories");

    const Row row = call.player.row("unlock_section");
    // Keeps each id in the list once, however often the call is repeated.
    if (!row.lists(UNLOCKED, id))
        row.append(UNLOCKED, id);
    call.send("unlock_section", row);
}

}

Area areaOfMemories()
{
    return { .paths = { { "kioku/unlock_section", unlockSection } } };
}

}
