#pragma once

#include <memory>
#include <string>
#include <vector>

namespace korvan {

class BikeQuest;
class QuestBook;

// A place in the story: a world, a chapter of it, and a section of that. Each may be empty. The device remembers as
// last played what the setters set, and never hears of what is written into the fields themselves.
struct StorySelection {
    static constexpr int CHAPTERS_PER_PAGE = 3;

    std::string scenarioId;
    std::string chapterId;
    std::string sectionId;
    int pageCount = 1; // the chapter's page, from 1

    // An id of no world is ignored.
    void setScenarioId(const std::string& id);
    void setChapterId(const std::string& id);
    void setSectionId(const std::string& id);
    void clearChapter();
    // A world as a whole, of which the device doesn't hear.
    void visitWorld(const std::string& id);

    void selectFirstUnclearedWorld();
    void selectFirstUnclearedSection();
    // Past either end it goes on with the first chapter. False for a world without chapters.
    bool stepChapter(int step);
    // To the newest of the quests that the end of `played` has opened in its world.
    void goOnFrom(const BikeQuest& played, const std::vector<std::shared_ptr<QuestBook>>& opened);

    void fillWithLastPlayed();
    static void forgetLastPlayed();
};

}
