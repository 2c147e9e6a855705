#include "game/userdata/quests/QuestBook.h"

#include <algorithm>

namespace korvan {

bool QuestBook::hasPlayableQuestOrNull(const std::vector<std::string>& questIds)
{
    return questIds.empty() || std::ranges::any_of(questIds, [](auto& id) { return get(id) != nullptr; });
}

bool QuestBook::hasClearedQuest(const std::vector<std::string>& questIds)
{
    return std::ranges::any_of(questIds, [](auto& id) { return UserData::getInstance()->isQuestCleared(id); });
}

QuestBook::STATUS QuestBook::getStatus() const
{
    const std::string status = fields.text(UserData::KEY_QUESTBOOK_STATUS);
    return status == "cleared" ? STATUS_CLEARED : status == "played" ? STATUS_PLAYED : STATUS_NOT_PLAYED;
}

std::shared_ptr<QuestBook> UserData::getQuestBookByQuestMasterId(const std::string& id) const
{
    JsonPtr row = findByIdentifier(TYPE_QUEST_BOOK, id);
    return row ? std::make_shared<QuestBook>(row) : nullptr;
}

}
