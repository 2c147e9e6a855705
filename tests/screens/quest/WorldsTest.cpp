// The story's screens, by touch.
#include "game/assets/assetPath.h"
#include "game/master/story/ScenarioMaster.h"
#include "game/platform/sound/BgmEngine.h"
#include "game/screens/quest/MainStoryManager.h"
#include "game/screens/quest/QuestConfirmLayer.h"
#include "game/screens/quest/QuestMenuLayer.h"
#include "game/screens/quest/world/ChapterScene.h"
#include "game/screens/quest/world/MainSectionNode.h"
#include "game/screens/quest/world/MainStoryScene.h"
#include "game/screens/quest/world/SectionScene.h"
#include "game/screens/quest/world/SectionSelectLayer.h"
#include "game/screens/quest/world/SubSectionNode.h"
#include "game/ui/scroll/CyclicHorizontalScroll.h"
#include "game/ui/tutorial/TutorialLayer.h"
#include "game/userdata/UserData.h"
#include "game/userdata/clock/Time.h"
#include "game/userdata/settings/UserSettings.h"
#include "tests/support/Masters.h"
#include "tests/support/Screen.h"

#include <fmt/format.h>
#include <gmock/gmock.h>

namespace {

using namespace korvan;
using engine::runningSceneAs;
using support::NORMAL_DISPLAY;

constexpr engine::Size PHONE{ 1422, 640 }; // of most, which is wider than a page must be

// Runs each test once for each display size listed at the end. The members of the base and then
// the screen are built before the constructor body runs, so the settings written there meet a
// device that is already set up.
class Worlds : public testing::TestWithParam<engine::Size> {
protected:
    Worlds()
    {
        for (const char* id : { "labelinst_01", "labelinst_02" })
            UserSettings::readNovelId(id);
        UserSettings::setReadNewStoryTutorialNovel(MainStoryManager::WORLD_MEMORY_NOVEL);
    }

    // All quests of the first world up to this one are cleared, and the next one is open.
    void clearUpTo(const std::string& lastId)
    {
        // Chapters, sections and quests are walked in the order of the tables. With "10103" as the
        // last ID, "10101" is put as cleared, and the first quest met with a greater ID is put as
        // "not_played". If no quest has a greater ID, all of them are cleared and none is opened.
        for (const auto& chapter : ScenarioMaster::get("11")->getChapters()) {
            for (const auto& section : chapter->getSections()) {
                for (const auto& quest : section->getQuests()) {
                    // IDs are compared as text, which agrees with their order as numbers only
                    // while they have the same number of digits.
                    const bool isPast = quest->getID() > lastId;
                    put(quest->getID(), isPast ? "not_played" : "cleared");
                    // Leaves all three loops at once, so the quests behind the open one get no
                    // entry in the quest book. A test that needs one of them has to put it itself.
                    if (isPast)
                        return;
                }
            }
        }
    }

    void put(const std::string& questId, const char* status)
    {
        // The doubled braces are how fmt writes a literal brace; the two single pairs take the
        // quest ID ("b") and its status ("a").
        screen.device.update("quest_book", fmt::format(R"({{ "b": "{}", "a": "{}" }})", questId, status));
    }

    void showMap(const std::string& scenario, const std::string& chapter)
    {
        // The scene is opened without arguments, so what it shows comes from the IDs chosen in the
        // manager beforehand. Choose first, then open.
        auto* story = MainStoryManager::getInstance();
        story->setSelectScenarioId(scenario);
        story->setSelectChapterId(chapter);
        story->setSelectSectionId("");
        story->updateUnlockSection();
        story->showSectionScene();
        screen.wait(1.2f);
        // A failed ASSERT returns from this helper but not from the test that called it, which
        // would go on with map() on a scene that isn't there.
        ASSERT_TRUE(runningSceneAs<SectionScene>());
    }

    // Valid only while a SectionScene is running, as the result of the cast is dereferenced
    // unchecked.
    static SectionSelectLayer& map() { return *runningSceneAs<SectionScene>()->getMap(); }

    support::Screen screen{ GetParam() };
};

}

TEST_P(Worlds, EachHasAPanoramaAPageAndAMapOfItsOwn)
{
    // Besides the first world, which is played through up to "40605", one or more quests elsewhere
    // are opened by hand, because clearUpTo walks scenario "11" alone.
    clearUpTo("40605");
    for (const char* id : { "120101", "160101", "801803", "800403", "800501" })
        put(id, "not_played");
    screen.device.update("user_kioku", R"({ "current_kioku": 5 })");
    auto* story = MainStoryManager::getInstance();
    story->showMainStory(true);
    screen.wait(0.8f);
    ASSERT_TRUE(runningSceneAs<MainStoryScene>());
    const auto* page = screen.findFront<CyclicHorizontalScroll>()->getCurrentNode();
    // A page narrower than the visible area would leave room at its sides for the pages next to
    // it, which is most likely on the wide display.
    EXPECT_GE(page->getContentSize().width, engine::visibleSize().width) << "the neighbours peep in";

    // The IDs only name the pictures here. The tap right of the centre moves to the next world, so
    // this list must keep the order in which the pages follow each other, or a picture gets the
    // wrong name.
    for (const char* id : { "11", "12", "13", "16", "14" }) {
        screen.savePicture(fmt::format("world-{}-choice", id));
        screen.tap(engine::visibleSize().center() + engine::Point(510, -20));
        screen.wait(1.5f);
    }
    for (const char* id : { "11", "12", "13", "16" }) {
        // From here the worlds are opened through the manager and not by touch: first the
        // chapters, then the map of the chapter that getChapterBy gives for the scenario.
        story->setSelectScenarioId(id);
        story->showChapterScene(true);
        screen.wait(1);
        ASSERT_TRUE(runningSceneAs<ChapterScene>()) << id;
        screen.savePicture(fmt::format("world-{}-chapters", id));
        showMap(id, ChapterMaster::getChapterBy(ScenarioMaster::get(id))->getID());
        screen.savePicture(fmt::format("world-{}-map", id));
    }
}

// A full unit box leads from a quest to the growth screens, which have the home's music.
TEST_P(Worlds, AMapHasItsMusicBackOnceNothingLiesOverIt)
{
    showMap("11", "1");
    BgmEngine* music = BgmEngine::getInstance();
    // The track of the map is noted before another scene covers it, to be compared once that scene
    // is gone.
    const std::string own = music->getCurrentPlaying();
    engine::Director::getInstance().pushScene(SceneBase::create());
    music->playQuickly(assetPath(screen.token(), Resources::Music::WorldMemory));
    screen.wait(1);
    // Without this check the last expectation would also hold if the music had never changed, and
    // the test would prove nothing.
    ASSERT_NE(music->getCurrentPlaying(), own);
    engine::Director::getInstance().popScene();
    screen.wait(1);
    EXPECT_EQ(music->getCurrentPlaying(), own);
}

TEST_P(Worlds, AMapShowsWhatIsClearedNewLockedAndWaitingForMemories)
{
    // One section for each case, told apart by the quest book: "s1" has its quest cleared, "s2"
    // and "s4" have an open one, and "s5" has an open one too but asks for 3 kioku. In "s3" the
    // first quest has no entry, so the section stays locked although its second, "10201", is open.
    support::Masters::put("section", R"([{ "id": "s1", "name_short": "Cleared", "quest_list": ["10101"] },
        { "id": "s2", "name_short": "New", "quest_list": ["10102"] },
        { "id": "s3", "name_short": "Locked", "quest_list": ["10103", "10201"] },
        { "id": "s4", "name_short": "Lost", "quest_list": ["20406"] },
        { "id": "s5", "name_short": "Memories", "quest_list": ["10202"], "required_kioku": 3 }])");
    // The order of section_list is the order of the nodes, and the states below are compared by
    // position.
    support::Masters::put("chapter", R"([{ "id": "1", "section_list": ["s1", "s2", "s3", "s4", "s5"],
        "title": "All there is", "description": "One of each.",
        "chapter_bg_path": "ui/home/world/bg/chapter_bg_01.jpg.plist" }])");
    put("10101", "cleared");
    // "10103" is left out on purpose, as a quest without an entry is what locks "s3".
    for (const char* id : { "10102", "10201", "20406", "20407", "10202" })
        put(id, "not_played");
    showMap("11", "1");
    screen.savePicture("map-states");

    using State = MainSectionNode::State;
    std::vector<State> states;
    for (const auto* node : map().getSectionNodes())
        states.push_back(node->getState());
    EXPECT_THAT(
        states, testing::ElementsAre(State::CLEARED, State::OPEN, State::LOCKED, State::OPEN, State::NEEDS_KIOKU));
}

TEST_P(Worlds, ASectionInsideAnotherHasAPictureOrANameAndIsChosenOnceItIsOpen)
{
    // "named" and "pictured" share the open quest "10101", while "10102" gets no entry and keeps
    // "locked" shut.
    support::Masters::put("section", R"([{ "id": "named", "name_short": "Named", "quest_list": ["10101"] },
        { "id": "locked", "name_short": "Locked", "quest_list": ["10102"] },
        { "id": "pictured", "name_short": "Pictured", "quest_list": ["10101"],
            "image_path": "common/image/common_170_112_world_memory.png" }])");
    put("10101", "not_played");
    std::string chosen;
    for (const std::string id : { "named", "locked", "pictured" }) {
        const auto node = SubSectionNode::create(screen.token(), SectionMaster::get(id));
        node->setPosition({ 200, 200 });
        // The ID is captured by copy and the result by reference, so each tap that is accepted
        // adds its own name to the same string. The locked node adds nothing, which gives "named
        // pictured ".
        node->setOnSubSectionSelected([&chosen, id] { chosen += id + " "; });
        engine::runningScene()->addChild(node);
        screen.step();
        screen.savePicture("map-inside-" + id);
        // Holds for the third node as well: its picture takes the place of the name.
        EXPECT_EQ(screen.shows("Pictured"), false);
        screen.tap(node.get());
        // The nodes share one position, so each has to go before the next is tapped there.
        node->removeFromParent();
    }
    EXPECT_EQ(chosen, "named pictured ");

    // With "pictured" placed inside "named", the files wanted for the outer section must include
    // the picture of the inner one, or it would be missing when the map is shown.
    support::Masters::put("section_map", R"([{ "id": "named", "sub_sections": ["pictured"] }])");
    AssetNames files;
    MainSectionNode::getRequiredContentAssets(files, *SectionMaster::get("named"));
    EXPECT_TRUE(files.contains("common/image/common_170_112_world_memory.png"));
}

TEST_P(Worlds, ASwipeOverAChapterTurnsThePageAndOpensNothing)
{
    clearUpTo("40605");
    MainStoryManager::getInstance()->setSelectScenarioId("11");
    MainStoryManager::getInstance()->showChapterScene(true);
    screen.wait(1);
    // The swipes build on each other, each starting from the page that the one before has left. A
    // negative distance drags to the left. The last one drags to the right at "Lantern Street" and
    // stays there.
    const struct {
        const char* over;
        float distance;
        const char* shown;
    } SWIPES[] = { { "The Harbour", -80, "The Dawn Road" }, { "The Dawn Road", 80, "Lantern Street" },
        { "Lantern Street", 80, "Lantern Street" } };
    for (const auto& swipe : SWIPES) {
        // The text is dereferenced at once, so the name in "over" must be on the screen when its
        // turn comes.
        const engine::Point start = screen.centerOf(*screen.findText(swipe.over));
        screen.drag(start, start + engine::Point(swipe.distance, 0));
        screen.wait(1);
        EXPECT_TRUE(screen.shows(swipe.shown)) << swipe.over;
        // The drag starts on a chapter itself. Had it counted as a tap, the scene would have
        // changed to the map.
        EXPECT_TRUE(runningSceneAs<ChapterScene>()) << swipe.over;
    }
}

TEST_P(Worlds, ADoubleTapOpensTheQuestsOfASectionAndATapBesideThemClosesThem)
{
    clearUpTo("10103");
    showMap("11", "1");
    // The point is worked out once and tapped twice with no wait between, so that both taps fall
    // on the same spot in quick succession.
    const engine::Point section = screen.centerOf(*map().getSectionNodes().at(0));
    screen.tap(section);
    screen.tap(section);
    screen.wait(0.5f);
    ASSERT_TRUE(screen.findFront<QuestMenuLayer>());
    EXPECT_TRUE(screen.shows("3. Down Teacup Hill"));
    screen.savePicture("quest-list");

    screen.tap({ 60, 300 });
    screen.wait(0.6f);
    EXPECT_FALSE(screen.findFront<QuestMenuLayer>());
    // The tap has closed just the list, so the back key now applies to the map and leads to the
    // chapters.
    screen.back();
    screen.wait(0.5f);
    EXPECT_TRUE(runningSceneAs<ChapterScene>());
}

TEST_P(Worlds, AMapWhoseStoryHasLeftTheTablesMeanwhileOpensNothing)
{
    clearUpTo("10103");
    showMap("11", "1");
    // The tables are emptied while the map is already open, so its nodes outlive the entries they
    // were made from. The chosen scenario "11" can't be found any more, since "other" is the one
    // story left.
    support::Masters::loadEmpty();
    support::Masters::put("scenario", R"([{ "id": "other" }])");
    screen.tap(map().getSectionNodes().front());
    screen.wait(1);
    EXPECT_FALSE(map().getQuestMenuLayer());
}

TEST_P(Worlds, ASideStoryLeadsBackToItsQuestsOnce)
{
    clearUpTo("40605");
    put("800403", "not_played");
    auto* story = MainStoryManager::getInstance();
    story->setSelectScenarioId("11");
    // A side story section chosen beforehand makes the chapter scene open the list of its quests
    // by itself.
    story->setSelectSideStorySectionId("8004");
    story->showChapterScene(true);
    screen.wait(1.5f);
    ASSERT_TRUE(screen.findFront<QuestMenuLayer>());
    screen.savePicture("side-story-quests");

    // Covering the scene and coming back to it must not open the menus a second time. If it did,
    // the two back keys below would not be enough to close them all, and a menu would be left for
    // the last check.
    engine::Director::getInstance().pushScene(SceneBase::create());
    screen.wait(0.5f);
    engine::Director::getInstance().popScene();
    screen.wait(1);
    for (int menu = 0; menu < 2; ++menu) {
        screen.back();
        screen.wait(0.5f);
    }
    EXPECT_FALSE(screen.findFront<AbsMenuLayer>());
}

TEST_P(Worlds, StaminaComesBackWhileTheSideStoriesAreOpen)
{
    clearUpTo("40605");
    put("800403", "not_played");
    auto* story = MainStoryManager::getInstance();
    story->setSelectScenarioId(ScenarioMaster::SIDE_STORY);
    story->setSelectSideStorySectionId("8004");
    story->showMainStory(true);
    screen.wait(1);
    ASSERT_TRUE(runningSceneAs<MainStoryScene>());
    ASSERT_TRUE(screen.findFront<QuestMenuLayer>());
    UserData& player = *UserData::getInstance();
    player.setStamina(0);
    // With the last update a day ago, recovery is already due. The player never leaves the screen,
    // so the gain has to arrive while the menu is open.
    player.setStaminaUpdatedAt(Time::now() - Time::DAY);
    screen.wait(1.1f);
    EXPECT_GT(player.getStamina(), 0) << "no gem is asked for stamina that has come back";
}

TEST_P(Worlds, ASideStoryThatHasClosedMeanwhileIsForgottenWithItsMenu)
{
    clearUpTo("40605");
    auto* story = MainStoryManager::getInstance();
    story->setSelectScenarioId("11");
    // No section has this ID. The first opening still offers a menu, and the second, made without
    // choosing again, must offer none: the stale ID has been dropped by then.
    story->setSelectSideStorySectionId("closed");
    for (const bool isOffered : { true, false }) {
        story->showChapterScene(true);
        screen.wait(1.5f);
        EXPECT_EQ(screen.findFront<AbsMenuLayer>() != nullptr, isOffered);
        if (isOffered)
            screen.back();
        screen.wait(0.6f);
    }
}

TEST_P(Worlds, TheFirstLessonLeadsByThreeTapsToTheFirstQuest)
{
    // The lesson consists of a single content of type "quest", and the player signs in at its very
    // beginning, with progress 0.
    support::Masters::put("tutorial_content", R"([{ "id": "90", "type": "quest" }])");
    support::Masters::put("tutorial_sequence", R"([{ "id": "1", "contents": [{ "content_id": "90" }] }])");
    screen.device.signIn(R"({ "tutorial_sequence_id": "1", "tutorial_progress": 0 })");
    put("10101", "not_played");
    screen.allowInLog("The picture \"\" is missing");

    MainStoryManager::getInstance()->showMainStory(false);
    for (const char* step : { "chapter", "section", "quest" }) {
        screen.wait(1.5f);
        const auto* lesson = screen.findFront<TutorialLayer>();
        ASSERT_TRUE(lesson) << step;
        screen.savePicture(fmt::format("quest-lesson-{}", step));
        // Neither a tap in the corner nor the back key may end the lesson or lead past it. The
        // same layer is asked for its touch area afterwards, so it must still be there; the tap in
        // the middle of that area is what leads on.
        screen.tap({ 20, 20 });
        screen.back();
        screen.tap(lesson->getTouchRect().center());
    }
    screen.wait(1.5f);
    EXPECT_TRUE(screen.findFront<QuestConfirmLayer>());
}

// The width names the run: 1422 is above 1200 and gives "Wide". Names must differ within a suite,
// so a third size needs a name of its own here.
INSTANTIATE_TEST_SUITE_P(Display, Worlds, testing::Values(NORMAL_DISPLAY, PHONE),
    [](auto display) { return display.param.width > 1200 ? "Wide" : "Normal"; });
