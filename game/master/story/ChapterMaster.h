#pragma once

#include "game/master/row/JsonRow.h"
#include "game/master/story/SectionMaster.h"

namespace korvan {

class ScenarioMaster;

// A list of sections within a scenario.
class ChapterMaster : public JsonRow<ChapterMaster, MasterTypes::TYPE_CHAPTER, UnknownId::NONE> {
public:
    static constexpr char SIDE_STORY[] = "2000"; // its sections are the side stories

    using JsonRow::JsonRow;

    std::string getID() const { return text("id"); }
    std::string getName() const { return text("name"); }
    std::string getTitle() const { return text("title"); }
    std::string getDescription() const { return text("description"); }
    std::string getChapterBgPath() const { return text("chapter_bg_path"); }
    int getChapterBgScrollNodeMin() const { return integer("chapter_bg_scroll_node_min"); }
    const std::vector<std::shared_ptr<SectionMaster>>& getSections() const { return sections; }

    // Whether its quests offer the deck that last cleared them: only those of the invasion do.
    bool latestQuestDeckEnabled() const;

    // The first chapter of a scenario, or null.
    static std::shared_ptr<ChapterMaster> getChapterBy(const std::shared_ptr<ScenarioMaster>& scenario);
    static std::shared_ptr<ChapterMaster> getSpecialQuestChapter();
    static std::shared_ptr<ChapterMaster> getInvasionQuestChapter();

private:
    std::vector<std::shared_ptr<SectionMaster>> sections = getEach<SectionMaster>(texts("section_list", ONLY_TEXTS));
};

}
