#pragma once

#include <memory>

namespace korvan {

class ChapterMaster;
class ScenarioMaster;
class SectionMaster;

// Where in the story a list of quests belongs. None is null.
struct QuestPlace {
    std::shared_ptr<ScenarioMaster> scenario;
    std::shared_ptr<ChapterMaster> chapter;
    std::shared_ptr<SectionMaster> section;
};

}
