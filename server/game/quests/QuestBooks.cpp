/*
 * Keeps the player's books, which hold the status, met missions and plays left of each open quest.
 * A book comes into being through openQuest, called for a single quest or by openReachedQuests,
 * which goes through the whole tree. Two statuses stand side by side, one for the quest and one
 * for its memory, and getStatusKey chooses between them. Limits are counted lazily: a count from
 * an older window is simply disregarded when it is read.
 */
#include "server/game/quests/QuestBooks.h"

#include "game/userdata/quests/QuestOpenUtil.h"
#include "server/game/Schedules.h"

#include <algorithm>

namespace server {

namespace {

constexpr char BOOKS[] = "quest_book";
enum LimitType { CLEARS = 1, STARTS = 2 };

Row findLimit(const Call& call, const Row& quest)
{
    return call.tables.find("quest_limit", quest.text("quest_limit_master_id"));
}

// Nothing when no limit is in force.
std::optional<int> findPlaysLeft(const Call& call, const Row& quest)
{
    const Row limit = findLimit(call, quest);
    const auto window = findWindow(call.tables, limit.texts("schedule_ids"), call.now);
    if (!limit || !window)
        return std::nullopt;
    const Row questBook = findBook(call.player, quest.text("id"));
    // A count holds only if it was written in the present window. With a limit of 3, a book that
    // says 0 from yesterday counts as 3 again once a new window has begun today.
    const bool isCounted = questBook.has(book::PLAYS_LEFT) && questBook.time(book::COUNTED_AT) >= *window;
    return isCounted ? questBook.integer(book::PLAYS_LEFT) : limit.integer("count");
}

void writeLimit(Call& call, const Row& questBook, const Row& limit, int playsLeft)
{
    questBook.set(book::LIMIT_TYPE, int(limit.text("limit_type") == "clear" ? CLEARS : STARTS));
    questBook.set(book::PLAYS_LEFT, playsLeft);
    // The time has to be written along with the count, as findPlaysLeft tells by it whether the
    // count is still good.
    questBook.setTime(book::COUNTED_AT, call.now);
    call.send(BOOKS, questBook);
}

// Books once had one status for the quest and its memory. What was cleared then counts for both.
const char* getStatusKey(const Row& questBook, const QuestPlace& place)
{
    return place.isMemory() && questBook.has(book::MEMORY_STATUS) ? book::MEMORY_STATUS : book::STATUS;
}

bool isReached(const Player& player, const QuestPlace& place)
{
    std::vector<std::string> earlier = place.quest.texts("prev_quest_master_ids");
    earlier.push_back(place.scenario.text("release_condition_quest_id"));
    // An empty id is no condition, so a quest with no earlier quests in a scenario with no
    // condition is reached from the beginning.
    return std::ranges::all_of(earlier, [&](const std::string& id) { return id.empty() || isCleared(player, id); });
}

}

Row findBook(const Player& player, const std::string& questId)
{
    return player.find(BOOKS, book::QUEST_ID, questId);
}

bool isCleared(const Player& player, const std::string& questId)
{
    // Without a book the status is empty, so the quest isn't cleared.
    return findBook(player, questId).text(book::STATUS) == book::CLEARED;
}

bool isCleared(const Player& player, const QuestPlace& place)
{
    const Row questBook = findBook(player, place.quest.text("id"));
    return questBook.text(getStatusKey(questBook, place)) == book::CLEARED;
}

Row openQuest(Call& call, const std::string& questId)
{
    // An open quest keeps its progress, which makes repeated calls harmless.
    if (const Row known = findBook(call.player, questId))
        return known;

    const Row questBook = call.player.open(BOOKS, book::QUEST_ID, questId);
    questBook.set(book::STATUS, book::NOT_PLAYED);
    questBook.set(book::MISSIONS, json::array());
    // A new book begins with the full count of its limit.
    if (const Row limit = findLimit(call, call.tables.find("quest", questId)))
        writeLimit(call, questBook, limit, limit.integer("count"));
    call.send(BOOKS, questBook);
    return questBook;
}

void openReachedQuests(Call& call)
{
    for (const QuestPlace& place : listQuests(call.tables)) {
        if (isReached(call.player, place))
            openQuest(call, place.quest.text("id"));
    }
}

bool isInSeason(const Call& call, const QuestPlace& place)
{
    const Row rows[] = { place.scenario, place.section, place.quest };
    return std::ranges::all_of(rows, [&](const Row& row) { return isOnSchedule(call.tables, row, call.now); });
}

bool isOpenedByKey(const Call& call, const std::string& questId)
{
    return call.now < korvan::QuestOpenUtil::getLimit(findBook(call.player, questId).time(book::OPENED_AT));
}

bool isClosedForGood(const Call& call, const QuestPlace& place)
{
    const std::string id = place.quest.text("id");
    const Row key = call.tables.find("quest_open", id);
    const Row rows[] = { place.scenario, place.section, place.quest };
    const auto isPast = [&](const Row& row) { return isOver(call.tables, row, call.now); };
    // One row past its schedule is enough to close the quest, unless its "quest_open" row is still
    // usable or an opening by the player is still running.
    return std::ranges::any_of(rows, isPast) && (!key || isPast(key)) && !isOpenedByKey(call, id);
}

void markBook(Call& call, const QuestPlace& place, std::string_view status)
{
    const Row questBook = findBook(call.player, place.quest.text("id"));
    if (!questBook)
        return;
    // Splits an older book before its status changes. Otherwise a quest going from "not_played" to
    // "cleared" would take its memory along; this way the memory keeps "not_played".
    if (!questBook.has(book::MEMORY_STATUS))
        questBook.set(book::MEMORY_STATUS, questBook.text(book::STATUS));
    // A later loss can't undo a clear, since a cleared place isn't written again.
    if (!isCleared(call.player, place))
        questBook.set(getStatusKey(questBook, place), status);
    call.send(BOOKS, questBook);
}

bool hasPlayLeft(const Call& call, const Row& quest)
{
    // No limit in force counts as one play left.
    return findPlaysLeft(call, quest).value_or(1) > 0;
}

void countPlay(Call& call, const Row& quest, std::string_view occasion, int plays)
{
    const Row limit = findLimit(call, quest);
    const Row questBook = findBook(call.player, quest.text("id"));
    const auto playsLeft = findPlaysLeft(call, quest);
    // Negative plays give some back. The clamp keeps the count between 0 and the limit: with a
    // limit of 3, giving one back at 3 leaves 3.
    if (questBook && playsLeft && limit.text("limit_type") == occasion)
        writeLimit(call, questBook, limit, std::clamp(*playsLeft - plays, 0, limit.integer("count")));
}

}
