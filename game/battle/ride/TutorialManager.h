#pragma once

#include "game/platform/Singleton.h"

#include <memory>
#include <string>
#include <vector>

namespace korvan {

class TutorialContentMaster;

// Which lesson and which pieces of road belong to a quest, and what the course, the ride and the scene tell one
// another during the riding lesson.
class TutorialManager : public Singleton<TutorialManager> {
public:
    static constexpr char FIRST_QUEST_ID[] = "999";
    static constexpr char SECOND_QUEST_ID[] = "10101"; // the first of the story

    static bool isTutorialQuest(const std::string& questId) { return questId == FIRST_QUEST_ID; }

    // The player's first lesson for the first quest, else the current one. Null when there is none.
    static std::shared_ptr<TutorialContentMaster> getTutorialContent(const std::string& questId);

    // The lesson that this quest teaches by its ride. Null for every other quest.
    static std::shared_ptr<TutorialContentMaster> getBikeLesson(const std::string& questId);

    // The ids of the pieces with which the quest's road must begin; none unless it is the lesson's quest.
    std::vector<std::string> requestTutorialStageParts(const std::string& questId);

    // For a new run: a lesson that was given up may have left its marks.
    void reset() { enableFlatMode = waitingNovel = waitingFirstParts = false; }

    bool getEnableFlatMode() const { return enableFlatMode; }
    void setEnableFlatMode(bool isFlat) { enableFlatMode = isFlat; }
    bool getWaitingNovel() const { return waitingNovel; }
    void setWaitingNovel(bool isWaiting) { waitingNovel = isWaiting; }
    bool getWaitingFirstParts() const { return waitingFirstParts; }
    void setWaitingFirstParts(bool isWaiting) { waitingFirstParts = isWaiting; }

private:
    bool enableFlatMode = false;
    bool waitingNovel = false;
    bool waitingFirstParts = false;
};

}
