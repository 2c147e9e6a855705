/*
 * Interprets the fields of a quest's book: its status, also among the memories, and its limit on
 * plays. The checks on lists of quests build on the same books and on the player's cleared quests.
 * Nothing here writes to a book.
 */
#include "game/userdata/quests/QuestBook.h"

#include "game/master/quests/QuestMaster.h"
#include "game/master/story/ScenarioMaster.h"
#include "game/userdata/clock/Schedule.h"
#include "game/userdata/clock/Time.h"

#include <algorithm>

namespace korvan {

namespace {
// The position of a word is its value in STATUS, so both must keep the same order.
constexpr std::string_view STATUS_WORDS[] = { "not_played", "played", "cleared" };
}

QuestBook::STATUS QuestBook::getStatusByString(std::string_view word)
{
    const auto* found = std::ranges::find(STATUS_WORDS, word);
    // "played" is found at position 1 and gives STATUS_PLAYED. An unknown or empty word counts as
    // not played.
    return found == std::end(STATUS_WORDS) ? STATUS_NOT_PLAYED : static_cast<STATUS>(found - STATUS_WORDS);
}

std::string QuestBook::getStringByStatus(STATUS status)
{
    return static_cast<size_t>(status) < std::size(STATUS_WORDS) ? std::string(STATUS_WORDS[status]) : "";
}

bool QuestBook::isClearedIn(const std::string& scenarioId, const std::string& questId)
{
    const auto book = get(questId);
    return book && book->getStatusIn(scenarioId) == STATUS_CLEARED;
}

bool QuestBook::hasPlayableQuestOrNull(const std::vector<std::string>& questIds)
{
    return questIds.empty() || std::ranges::any_of(questIds, [](auto& id) { return get(id) != nullptr; });
}

// False for an empty list, whereas hasClearedAllQuests is true for one.
bool QuestBook::hasClearedQuest(const std::vector<std::string>& questIds)
{
    return std::ranges::any_of(questIds, isCleared);
}

bool QuestBook::hasClearedAllQuests(const std::vector<std::string>& questIds)
{
    return std::ranges::all_of(questIds, isCleared);
}

QuestBook::STATUS QuestBook::getStatusIn(const std::string& scenarioId) const
{
    const std::string ofMemory = text(UserData::KEY_QUESTBOOK_MEMORY_STATUS);
    // The separate status applies only in the memory scenario, and only if the book has one.
    const bool isApart = scenarioId == ScenarioMaster::QUEST_MEMORY_SCENARIO_ID && !ofMemory.empty();
    return isApart ? getStatusByString(ofMemory) : getStatus();
}

bool QuestBook::isLimitQuest() const
{
    const int type = integer(UserData::KEY_QUESTBOOK_LIMIT_TYPE);
    return type == 1 || type == 2;
}

QuestLimitMaster::LimitTypeEnum QuestBook::getLimitType() const
{
    // Values other than 1 and 2 become 0, so the enum never receives an unexpected number from the
    // row.
    return static_cast<QuestLimitMaster::LimitTypeEnum>(
        isLimitQuest() ? integer(UserData::KEY_QUESTBOOK_LIMIT_TYPE) : 0);
}

int QuestBook::getPlaysLeft() const
{
    const auto quest = QuestMaster::get(getQuestMasterId());
    const auto limit = quest ? quest->getQuestLimitMaster() : nullptr;
    // The stored count is valid only for the period of its last update. With a limit of 3 and a
    // stored 0, the answer is 0 within that period and 3 in a later one. Without a limit master
    // the stored count stands.
    const bool isNewPeriod =
        limit && !Schedule::isInSamePeriod(Time::now(), getLimitUpdatedAt(), limit->getScheduleIds());
    return isNewPeriod ? limit->getCount() : getLimitCount();
}

}
