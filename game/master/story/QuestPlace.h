#pragma once

#include <memory>

namespace korvan {

class ChapterMaster;
class QuestMaster;
class ScenarioMaster;
class SectionMaster;

// Where in the story a list of quests belongs. None is null.
struct QuestPlace {
    // Whether several can ride the quest together. A room doesn't know a duel's rival.
    bool allowsRoom(const QuestMaster& quest) const;

    std::shared_ptr<ScenarioMaster> scenario;
    std::shared_ptr<ChapterMaster> chapter;
    std::shared_ptr<SectionMaster> section;
};

}
