#pragma once

#include "game/userdata/UserData.h"
#include "game/userdata/rows/RowFields.h"

namespace korvan {

// The player's progress in one quest, as the server keeps it. A quest is unlocked exactly when it has a book.
class QuestBook {
public:
    explicit QuestBook(JsonPtr row)
        : fields(std::move(row))
    {
    }

    // Null for a quest that is still locked.
    static std::shared_ptr<QuestBook> get(const std::string& questId)
    {
        return UserData::getInstance()->getQuestBookByQuestMasterId(questId);
    }

    std::string getQuestMasterId() const { return fields.text(UserData::KEY_QUESTBOOK_QUEST_MASTER_ID); }

    // The last opening with a key, and how many there were on its day.
    long getOpenedAt() const { return fields.time(UserData::KEY_QUESTBOOK_OPENED_AT); }
    int getOpenedCount() const { return fields.integer(UserData::KEY_QUESTBOOK_OPENED_COUNT); }

private:
    RowFields fields;
};

}
