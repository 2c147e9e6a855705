#pragma once

#include "game/userdata/events/invasions/InvasionUtilData.h"

namespace korvan {

class QuestMaster;
enum class Element;

// The rules of invasions: when their sections are open, in which order they are listed, which are recommended, and what
// counts as cleared. A quest counts by its id, which is also that of its row in the invasions' table.
class InvasionUtil {
public:
    using Ids = std::vector<std::string>;
    using Section = std::shared_ptr<SectionMaster>;
    using Sections = std::vector<Section>;
    using Quest = std::shared_ptr<QuestMaster>;

    // Schedules

    static InvasionUtilData createInvasionUtilData(const Section& section);
    static InvasionUtilData createInvasionUtilData(Ids scheduleIds, int number);
    static InvasionUtilData createInvasionUtilData(const std::string& scheduleId);

    // When the section opens next: 0 for never again, and Time::NEVER where nothing says.
    static long getNearOpenAt(const Section& section);
    static bool isToday(long time);
    static std::string timeToString(long time);
    // The next window of a section that is closed; "" for one that is open.
    static std::string displayScheduledDateString(const Section& section);

    // Lists

    // Those that can be played, or those that can't, by their times.
    static Sections sortInvasionSections(const Sections& sections, bool playable, bool multiplayerOnly);
    // The same two lists as the player sees them: by kind, element of the boss and time. Of those that can't be played
    // only those stay that a key opens; what needs more memories comes last.
    static void sortSection(Sections& sections, bool playable);
    static void sortSectionMulti(Sections& sections, bool playable);
    // Of some lists of schedules, each with a number, the open ones: those that close first come first.
    static std::vector<std::pair<Ids, int>> sortScheduleIdList(const std::vector<std::pair<Ids, int>>& lists);

    // The sections that suit the player best. For event points, those of any kind.
    static Sections getRecommendationSections(const Sections& sections, int count);
    static Sections getRecommendationSectionsForEventPoint(const Sections& sections, int count);

    // Quests

    // Cleared, but not yet at every difficulty; and cleared at every one.
    static bool isClearedQuest(const Quest& quest);
    static bool isCompletedQuest(const Quest& quest);
    static bool isClearedPrevQuests(const Quest& quest);
    static bool isClearedPrevQuests(const Ids& questIds);

    // Of every enemy that may be a boss of the quest, in the order of its battles.
    static std::vector<Element> getBossElements(const QuestMaster& quest);
};

}
