/*
 * Works out what the player is being taught by following ids: from the player's info row to a
 * sequence, to one step in it, to that step's content. Where the chain breaks, an empty row comes
 * back, which tests false.
 */
#include "server/game/Lessons.h"

#include "server/game/quests/QuestBooks.h"

namespace server {

Row findLessonStep(const Call& call)
{
    const Row info = call.player.info();
    const auto steps = call.tables.find("tutorial_sequence", info.text("tutorial_sequence_id")).list("contents");
    const int index = info.integer("tutorial_progress");
    // Progress counts from 0, so with 5 steps the value 5 is past the end and gives the empty row.
    return index >= 0 && index < std::ssize(steps) ? steps[index] : Row();
}

bool isOpenStep(const Call& call, const Row& step)
{
    const std::string opener = step.text("unlock_quest");
    return opener.empty() || isCleared(call.player, opener);
}

Row findCurrentLesson(const Call& call)
{
    const Row step = findLessonStep(call);
    return step && isOpenStep(call, step) ? call.tables.find("tutorial_content", step.text("content_id")) : Row();
}

}
