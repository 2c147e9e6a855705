#pragma once

#include "game/userdata/UserData.h"
#include "game/userdata/rows/RowFields.h"

namespace korvan {

// The player's progress in one quest, as the server keeps it. A quest is unlocked exactly when it has a book.
class QuestBook {
public:
    enum STATUS { STATUS_NOT_PLAYED, STATUS_PLAYED, STATUS_CLEARED };

    explicit QuestBook(JsonPtr row)
        : fields(std::move(row))
    {
    }

    // Null for a quest that is still locked.
    static std::shared_ptr<QuestBook> get(const std::string& questId)
    {
        return UserData::getInstance()->getQuestBookByQuestMasterId(questId);
    }

    // Whether the list is empty or one of its quests is unlocked; and whether one is cleared.
    static bool hasPlayableQuestOrNull(const std::vector<std::string>& questIds);
    static bool hasClearedQuest(const std::vector<std::string>& questIds);

    STATUS getStatus() const;
    std::string getQuestMasterId() const { return fields.text(UserData::KEY_QUESTBOOK_QUEST_MASTER_ID); }

    // The last opening with a key, and how many there were on its day.
    long getOpenedAt() const { return fields.time(UserData::KEY_QUESTBOOK_OPENED_AT); }
    int getOpenedCount() const { return fields.integer(UserData::KEY_QUESTBOOK_OPENED_COUNT); }

private:
    RowFields fields;
};

}
