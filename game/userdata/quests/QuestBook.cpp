#include "game/userdata/quests/QuestBook.h"

namespace korvan {

std::shared_ptr<QuestBook> UserData::getQuestBookByQuestMasterId(const std::string& id) const
{
    JsonPtr row = findByIdentifier(TYPE_QUEST_BOOK, id);
    return row ? std::make_shared<QuestBook>(row) : nullptr;
}

}
