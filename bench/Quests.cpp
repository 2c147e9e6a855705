/*
 * Times the creation of the section map over a large story. The master data gets one chapter of 60
 * sections with ten quests each, and the quest book marks the 600 quests as cleared. The data must
 * be in place and the chapter chosen before the scene is created.
 */
#include "bench/Comparison.h"
#include "game/screens/quest/MainStoryManager.h"
#include "game/screens/quest/world/SectionScene.h"
#include "tests/support/Masters.h"
#include "tests/support/Screen.h"

#include <fmt/format.h>

using namespace korvan;

namespace {

constexpr int SECTIONS = 60;
constexpr int QUESTS_PER_SECTION = 10;
constexpr double BUDGET = 0.03;

void fillMap(support::Screen& screen)
{
    std::string sections;
    std::string ids;
    std::string books;
    for (int section = 0; section < SECTIONS; ++section) {
        std::string quests;
        for (int quest = 0; quest < QUESTS_PER_SECTION; ++quest) {
            // Section 7, quest 3 becomes "90703". Two digits for each number keep the ids distinct
            // up to 100 sections of 100 quests.
            const std::string id = fmt::format("9{:02}{:02}", section, quest);
            support::Masters::put("quest", fmt::format(R"([{{ "id": "{}" }}])", id));
            quests += fmt::format(R"({}"{}")", quest ? "," : "", id);
            // This list runs on across sections while quest starts again at 0 in each, so the
            // comma depends on whether the list is empty.
            books += fmt::format(R"({}{{ "b": "{}", "a": "cleared" }})", books.empty() ? "" : ",", id);
        }
        sections += fmt::format(R"({}{{ "id": "s{}", "name_short": "{}", "quest_list": [{}] }})", section ? "," : "",
            section, section, quests);
        ids += fmt::format(R"({}"s{}")", section ? "," : "", section);
    }
    support::Masters::put("section", "[" + sections + "]");
    support::Masters::put("chapter",
        fmt::format(R"([{{ "id": "1", "section_list": [{}], "chapter_bg_path": "{}" }}])", ids,
            "ui/home/world/bg/chapter_bg_01.jpg.plist"));
    screen.device.update("quest_book", "[" + books + "]");
}

}

MEASUREMENT(SectionMap)
{
    support::Screen screen;
    fillMap(screen);
    auto* story = MainStoryManager::getInstance();
    story->setSelectScenarioId("11");
    // The id that fillMap gave its chapter.
    story->setSelectChapterId("1");

    const auto token = screen.token();
    bench::limit("Building the map of 60 sections over 600 quest books",
        bench::fastestOf(5, [&] { SectionScene::create(token); }), BUDGET);
}
