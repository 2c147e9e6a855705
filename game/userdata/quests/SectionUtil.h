#pragma once

#include <memory>
#include <string>
#include <vector>

namespace korvan {

class ChapterMaster;
class ScenarioMaster;
class SectionMaster;

// Whether a section of the story is shut, open or done, by its schedules and the player's quest books. A quest is
// unlocked when it has a book. A section without quests is locked, and never cleared.
class SectionUtil {
public:
    using Section = std::shared_ptr<SectionMaster>;

    static bool checkSectionCanPlaySchedule(const Section& section);
    static bool checkSectionCanPlayQuest(const Section& section);
    static bool checkSectionCanPlay(const Section& section);

    // By its first quest alone, and by its last.
    static bool isLocked(const Section& section);
    static bool isCleared(const Section& section);
    // By the last quest of its story: extra quests have numbers of 100 or more above the first one's.
    static bool isClearedMainStory(const Section& section);
    // Whether its last quest was lost, where that was the story's way on.
    static bool isClearedByLose(const Section& section);

    // Whether it still waits for the player to open it with memories.
    static bool isWaitingForKioku(const Section& section, const std::vector<std::string>& unlockedSectionIds);
};

class ChapterUtil {
public:
    using Chapters = std::vector<std::shared_ptr<ChapterMaster>>;

    // In the order of their numbers, in which the story tells them. An unknown world has none.
    static Chapters getChaptersOf(const std::string& scenarioId);
    // Until one of its sections can be played.
    static bool isLocked(const std::shared_ptr<ChapterMaster>& chapter);
    // The last one that isn't locked, or null.
    static std::shared_ptr<ChapterMaster> getCurrentChapter(const std::shared_ptr<ScenarioMaster>& scenario);
};

}
