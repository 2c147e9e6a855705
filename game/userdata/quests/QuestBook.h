#pragma once

#include "game/master/quests/access/QuestLimitMaster.h"
#include "game/userdata/rows/UserRow.h"

namespace korvan {

// The player's progress in one quest, as the server keeps it. A quest is unlocked exactly when it has a book.
class QuestBook : public UserRow<QuestBook, UserData::TYPE_QUEST_BOOK> {
public:
    enum STATUS { STATUS_NOT_PLAYED, STATUS_PLAYED, STATUS_CLEARED };

    using UserRow::UserRow;

    static STATUS getStatusByString(std::string_view word);
    static std::string getStringByStatus(STATUS status);

    static bool isCleared(const std::string& questId) { return UserData::getInstance()->isQuestCleared(questId); }
    // Among the memories, a quest is played and cleared apart from the quest itself. A book that says nothing of that
    // has one status for both.
    static bool isClearedIn(const std::string& scenarioId, const std::string& questId);
    // Whether the list is empty or one of its quests is unlocked; whether one is cleared; and whether all are.
    static bool hasPlayableQuestOrNull(const std::vector<std::string>& questIds);
    static bool hasClearedQuest(const std::vector<std::string>& questIds);
    static bool hasClearedAllQuests(const std::vector<std::string>& questIds);

    std::string getQuestMasterId() const { return text(UserData::KEY_QUESTBOOK_QUEST_MASTER_ID); }
    STATUS getStatus() const { return getStatusByString(text(UserData::KEY_QUESTBOOK_STATUS)); }
    STATUS getStatusIn(const std::string& scenarioId) const;
    void setStatus(STATUS value) { put(UserData::KEY_QUESTBOOK_STATUS, getStringByStatus(value)); }
    auto getClearedMissionList() const { return texts(UserData::KEY_QUESTBOOK_CLEARED_MISSION_LIST, ONLY_TEXTS); }

    // The plays that are left in the period in which they were last counted.
    bool isLimitQuest() const;
    QuestLimitMaster::LimitTypeEnum getLimitType() const;
    int getLimitCount() const { return integer(UserData::KEY_QUESTBOOK_LIMIT_COUNT); }
    // Those that are left now, of a limit quest.
    int getPlaysLeft() const;
    long getLimitUpdatedAt() const { return time(UserData::KEY_QUESTBOOK_LIMIT_UPDATED_AT); }

    // The last opening with a key, and how many there were on its day.
    long getOpenedAt() const { return time(UserData::KEY_QUESTBOOK_OPENED_AT); }
    int getOpenedCount() const { return integer(UserData::KEY_QUESTBOOK_OPENED_COUNT); }

    bool save() const { return saveAs(getQuestMasterId()); }
};

}
