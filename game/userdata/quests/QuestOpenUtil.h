#pragma once

#include <memory>
#include <string>

namespace korvan {

class QuestOpenMaster;
class SectionMaster;

enum QuestOpenStatus {
    QUEST_OPEN_STATUS_OPENABLE,
    QUEST_OPEN_STATUS_OPENING,
    QUEST_OPEN_STATUS_DAILY_LIMIT,
    QUEST_OPEN_STATUS_MEMORY_REQUIRED, // only the menu rows find this one
    QUEST_OPEN_STATUS_CLOSED,
};

// The rules of quests that a key opens for an hour, a few times a day. A quest without a book was never opened.
class QuestOpenUtil {
public:
    static constexpr long OPEN_SECONDS = 3600;

    static QuestOpenStatus getOpenStatus(const std::shared_ptr<SectionMaster>& section);
    static int getOpeningsLeftToday(const QuestOpenMaster& rule);

    static bool isOpening(long openedAt);
    static bool isOpening(const std::string& questId);
    static long getLimit(long openedAt) { return openedAt + OPEN_SECONDS; }
    // The time left as a text; "" once it is over.
    static std::string getLimitTime(long openedAt);

    // Whether the time lies on another day of the device's calendar than now.
    static bool isOverDay(long time);
};

}
