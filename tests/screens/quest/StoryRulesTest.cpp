// What is open in the story, and where it leads next.
#include "game/battle/rules/BikeState.h"
#include "game/master/story/ScenarioMaster.h"
#include "game/screens/quest/MainStoryManager.h"
#include "game/screens/quest/world/MapPlan.h"
#include "game/userdata/quests/QuestBook.h"
#include "game/userdata/quests/SectionUtil.h"
#include "game/userdata/settings/UserSettings.h"
#include "tests/support/Masters.h"
#include "tests/support/Screen.h"

#include <fmt/format.h>
#include <gmock/gmock.h>

namespace {

using namespace korvan;
using State = MainStoryManager::State;
using testing::ElementsAre;

// Sets up the player's progress from short strings and reads the manager's selection back as one
// string, so that the cases fit into tables.
class Story : public testing::Test {
protected:
    // "10101 10102*": the first is open, the second cleared.
    void play(const std::string& quests)
    {
        std::istringstream words(quests);
        for (std::string id; words >> id;) {
            const bool isCleared = id.back() == '*';
            // Quest IDs have five characters here, so the cut removes the star: "10102*" becomes
            // 10102 with "cleared". Earlier books stay, and a later call for the same quest
            // changes its status.
            screen.device.update("quest_book",
                fmt::format(R"({{ "b": "{}", "a": "{}" }})", id.substr(0, 5), isCleared ? "cleared" : "not_played"));
        }
    }

    void select(const std::string& scenario, const std::string& chapter, const std::string& section)
    {
        story()->setSelectScenarioId(scenario);
        story()->setSelectChapterId(chapter);
        story()->setSelectSectionId(section);
    }

    // Empty parts keep their dashes, so a scenario without a chapter and section reads "14--".
    std::string selection() const
    {
        return story()->getSelectScenarioId() + "-" + story()->getSelectChapterId() + "-"
            + story()->getSelectSectionId();
    }

    // One manager serves all rows of a table, so rows that must not inherit a selection call
    // clearAllSettings first.
    static MainStoryManager* story() { return MainStoryManager::getInstance(); }

    support::Screen screen;
};

}

// The rows build on each other, since the books are kept. In the fourth, 10101 is still open from
// the third and 10102 is now cleared, which completes the story but not the section, because 10201
// comes last.
TEST_F(Story, ASectionIsJudgedByItsFirstItsLastAndItsLastStoryQuest)
{
    support::Masters::put("section", R"([{ "id": "s", "quest_list": ["10101", "10102", "10201"] }])");
    const struct {
        const char* books;
        bool canPlay;
        bool isLocked;
        bool isCleared;
        bool isClearedMainStory;
    } CASES[] = {
        { "", false, true, false, false },
        { "10102", true, true, false, false },
        { "10101", true, false, false, false },
        { "10102*", true, false, false, true }, // 10201 is an extra
        { "10201*", true, false, true, true },
    };
    for (const auto& row : CASES) {
        play(row.books);
        const auto section = SectionMaster::get("s");
        EXPECT_EQ(SectionUtil::checkSectionCanPlay(section), row.canPlay) << row.books;
        EXPECT_EQ(SectionUtil::isLocked(section), row.isLocked) << row.books;
        EXPECT_EQ(SectionUtil::isCleared(section), row.isCleared) << row.books;
        EXPECT_EQ(SectionUtil::isClearedMainStory(section), row.isClearedMainStory) << row.books;
    }
    // An unknown ID is to be judged as locked and not cleared, without a failure.
    const auto empty = SectionMaster::get("no such section");
    EXPECT_TRUE(SectionUtil::isLocked(empty));
    EXPECT_FALSE(SectionUtil::isCleared(empty) || SectionUtil::isClearedMainStory(empty));
}

// By number the chapters run 4, 9, 10, 30, unlike the order in either table and unlike a sorting
// as text, which would put 10 before 4. Going on from 30 leads to 4, but going back from 4 stays
// there.
TEST_F(Story, ChaptersStepByTheirNumbersAndPastTheLastToTheFirst)
{
    support::Masters::put("chapter", R"([{ "id": "9" }, { "id": "10" }, { "id": "30" }, { "id": "4" }])");
    support::Masters::put("scenario", R"([{ "id": "11", "chapter_list": ["10", "9", "30", "4"] }])");
    const struct {
        const char* from;
        State (MainStoryManager::*step)();
        const char* to;
        int pageBefore;
    } CASES[] = {
        { "9", &MainStoryManager::nextChapter, "10", 1 },
        { "30", &MainStoryManager::nextChapter, "4", 2 },
        { "9", &MainStoryManager::prevChapter, "4", 1 },
        { "4", &MainStoryManager::prevChapter, "4", 1 },
    };
    for (const auto& row : CASES) {
        select("11", row.from, "");
        EXPECT_EQ(story()->getPageCount(), row.pageBefore) << row.from;
        story()->clearAllSettings();
        // "x" stands for a section picked in the old chapter; a step has to empty it, even when
        // the chapter stays the same.
        select("11", row.from, "x");
        story()->gameloop(0);
        (story()->*row.step)();
        screen.allowInLog("");
        story()->gameloop(0);
        EXPECT_EQ(story()->getSelectChapterId(), row.to) << row.from;
        EXPECT_EQ(story()->getSelectSectionId(), "") << row.from;
    }
}

// After showSectionScene the manager is busy. nextChapter then returns the state that is already
// under way and leaves the selection alone.
TEST_F(Story, WhileAScreenIsOnItsWayNoChapterStepChangesAnything)
{
    select("11", "200", "201");
    EXPECT_EQ(story()->showSectionScene(), State::SHOW_SECTION_SCENE);
    story()->gameloop(0);
    EXPECT_EQ(story()->nextChapter(), State::SHOW_SECTION_SCENE);
    EXPECT_EQ(selection(), "11-200-201");
}

TEST_F(Story, TheFirstViewIsWhereThePlayerLeftOrTheFirstThingThatIsLeftToDo)
{
    constexpr char ALL_READ[] = "labelinst_01,labelinst_02";
    // In "goes on" section 101 is done and 10201 is open, so the view moves to 102. "later world
    // too early" falls back from scenario 13 to 11. The last three rows have 40605 cleared, and
    // what has been read decides between the main story and the chapter.
    const struct {
        const char* name;
        const char* lastPlayed; // scenario-chapter-section
        const char* books;
        const char* readStories;
        State view;
        const char* selection;
    } CASES[] = {
        { "new", "--", "10101", "", State::SHOW_SECTION_SCENE, "11-1-101" },
        { "goes on", "--", "10103* 10201", "", State::SHOW_SECTION_SCENE, "11-1-102" },
        { "came back", "11-200-201", "10103*", "", State::SHOW_SECTION_SCENE, "11-200-201" },
        { "later world too early", "13-1-101", "10103*", "", State::SHOW_SECTION_SCENE, "11-1-101" },
        { "introduction", "11-1-101", "40605*", "", State::SHOW_MAINSTORY, "11-1-101" },
        { "side stories", "14--", "40605*", ALL_READ, State::SHOW_MAINSTORY, "14--" },
        { "lesson", "12-1200-1201", "40605*", ALL_READ, State::SHOW_CHAPTER_SCENE, "12-1200-1201" },
    };
    support::Masters::put("section", R"([{ "id": "101", "quest_list": ["10101", "10102", "10103"] }])");
    for (const auto& row : CASES) {
        story()->clearAllSettings();
        UserSettings::setMainStoryNovelId("");
        UserSettings::setAlreadyReadNovelIds(row.readStories);
        // play() just adds or changes books, so those of the row before have to be deleted first.
        UserData::getInstance()->deleteByType(UserData::TYPE_QUEST_BOOK);
        play(row.books);
        const std::string last = row.lastPlayed;
        // The first and the last dash cut the string in three: for "12-1200-1201" they are at 2
        // and 7, which gives 12, 1200 and 1201. "--" gives three empty parts.
        const auto first = last.find('-');
        const auto second = last.rfind('-');
        UserSettings::setLastPlayScenarioId(last.substr(0, first));
        UserSettings::setLastPlayChapterId(last.substr(first + 1, second - first - 1));
        UserSettings::setLastPlaySectionId(last.substr(second + 1));

        story()->showMainStory(false);
        EXPECT_EQ(selection(), row.selection) << row.name;
        // The selection is there right after showMainStory, but the state is compared after a turn
        // of the loop.
        story()->gameloop(0);
        EXPECT_EQ(story()->getState(), row.view) << row.name;
        screen.step(3);
    }
}

// Sections are 280 apart. With both arrows the first starts at 85, and the width is 85 + 3 * 280 +
// 85 = 1010.
TEST(MapPlan, GivesEachPlayableSectionItsPlaceBetweenTheArrows)
{
    const auto plan = MapPlan::make(0, 3, true, true, 0);
    EXPECT_THAT(plan.sections, ElementsAre(85, 365, 645));
    EXPECT_EQ(plan.width, 1010);
    EXPECT_EQ(MapPlan::make(0, 3, true, true, 5).width, 1410) << "the least width, with a margin";
    EXPECT_TRUE(MapPlan::make(0, 0, false, false, 0).sections.empty());

    // Nine sections are 2520 wide. To show index 5 whole, its right edge at 6 * 280 = 1680 has to
    // fit into 1136, so the map scrolls by 544. Index 2 ends at 840 and needs no scrolling, and
    // index 9 is held at the end of the map.
    const auto wide = MapPlan::make(0, 9, false, false, 0);
    EXPECT_EQ(wide.getScrollTo(5, 1136), 544) << "the sixth section shows as well";
    EXPECT_EQ(wide.getScrollTo(2, 1136), 0);
    EXPECT_EQ(wide.getScrollTo(9, 1136), 9 * 280 - 1136);
}
