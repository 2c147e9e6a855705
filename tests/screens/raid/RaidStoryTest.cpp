/*
 * Plays the raids' map and story tower as a player would: choosing chapters, sections and stories,
 * reading them, and entering raids from their buildings. setProgress() decides on the server what
 * has been read and fought and refreshes the device, so it comes before the scene that is to show
 * it. open() then puts up the map or the tower, and choose() and read() work through its menus.
 * The settings of stories already told are shared by both scenes; the fixture marks them as read,
 * and tests of the introductions take that back.
 */
#include "desktop/pilot/readStory.h"
#include "game/screens/home/HomeScene.h"
#include "game/screens/raid/RaidEventScene.h"
#include "game/screens/raid/RaidIdeaAreaController.h"
#include "game/screens/raid/idea/RaidIdeaScene.h"
#include "game/screens/raid/story/OpenChapters.h"
#include "game/screens/raid/story/RaidStoryButton.h"
#include "game/screens/raid/story/RaidStoryCityLayer.h"
#include "game/screens/raid/story/RaidStoryScene.h"
#include "game/screens/story/NovelLayer.h"
#include "game/ui/ScreenResolution.h"
#include "game/ui/menu/AbsMenuLayer.h"
#include "game/ui/tutorial/TutorialLayer.h"
#include "game/ui/widgets/LineMessageNode.h"
#include "game/userdata/UserData.h"
#include "game/userdata/raids/RaidStoryBook.h"
#include "tests/screens/raid/RaidScreen.h"
#include "tests/support/GameCalls.h"
#include "tests/support/Masters.h"

using namespace korvan;

namespace {

// Places are written as on a screen without side margins. The offset moves x along with the map on
// a very wide display, and y stays as it is.
engine::Point onMap(engine::Point place)
{
    return place + engine::Point{ ScreenResolution::getOffsetXForSuperWideScreen(), 0 };
}

// The raids' map and their tower, of which the player has heard all that they tell by themselves.
class RaidStoryTest : public RaidScreen {
protected:
    RaidStoryTest()
    {
        // Whatever is still unread here would start by itself and lie over the map or the tower
        // that a test wants to tap.
        for (const char* told : { "raid_level_2", "raid_level_3", "raid_chapter_3", "raid_chapter_4" })
            UserSettings::setReadRaidStoryChapterNovel(told);
        UserSettings::setReadRaidIdeaNovel("raid_map");
        UserSettings::setFinishedRaidTutorialPage(RaidTutorialPage::STORY_TOWER, true);
        wait(0.1f);
    }

    // On the server, and on the device with its next answer.
    void setProgress(int storiesRead, int battlesAtHarbour, int battlesAtClocks = 0)
    {
        // Stories are only ever added, from 1 up to the given number, so a lower number later in
        // the same test takes none back. The battle counts are overwritten each time, and leaving
        // out the last argument sets the clocks' count to 0.
        server.game.act(UserData::getInstance()->getID(), [&](server::Call& call) {
            for (int id = 1; id <= storiesRead; ++id)
                call.player.open("raid_story_book", "raid_story_master_id", std::to_string(id));
            call.player.open("raid_battle_count", "raid_event_master_id", "10001").set("count", battlesAtHarbour);
            call.player.open("raid_battle_count", "raid_event_master_id", "10002").set("count", battlesAtClocks);
        });
        support::call("raid/refresh");
    }

    // Fits scenes whose create() needs nothing but the token. It replaces the running scene, so
    // nothing is left beneath to go back to.
    template <class Scene>
    void open()
    {
        engine::Director::getInstance().replaceScene(Scene::create(token()));
        wait(1.5f);
        settle();
    }
    void choose(std::string_view text)
    {
        ASSERT_TRUE(waitForText(text));
        // The text can be found while its menu is still moving in; the pause lets it come to rest
        // before the tap.
        wait(0.6f);
        EXPECT_TRUE(tapText(text));
        wait(0.6f);
    }
    void read(std::string_view story)
    {
        // Starts the story from its entry in the menu and reads it to the end. What follows, such
        // as a reward, an error or a change of scene, is left to the caller to check.
        choose(story);
        ASSERT_TRUE(desktop::readStory(*this));
        settle();
        wait(0.5f);
    }
    bool isOnMap() { return engine::runningSceneAs<RaidIdeaScene>() != nullptr; }
};

}

TEST_P(RaidStoryTest, TheTowerIsAsHighAsItsStoryHasOpened)
{
    struct Height {
        int storiesRead;
        int levels;
    };
    // The rows have to rise, as setProgress() can't take stories back. The battles stay at 3 and
    // 3, so the stories alone make the difference: 3 read give two levels, 5 give three and 7 give
    // four. With a single level there are no more chapters to offer.
    for (const auto& [storiesRead, levels] : { Height{ 0, 1 }, Height{ 3, 2 }, Height{ 5, 3 }, Height{ 7, 4 } }) {
        setProgress(storiesRead, 3, 3);
        EXPECT_EQ(OpenChapters::find().count, levels);
        open<RaidIdeaScene>();
        savePicture(fmt::format("raid-map-{}", levels));
        open<RaidStoryScene>();
        wait(1.5f);
        savePicture(fmt::format("raid-tower-{}", levels));
        EXPECT_EQ(shows("More chapters"), levels > 1);
    }
    choose("More chapters");
    savePicture("raid-chapters");
    EXPECT_TRUE(shows("The Baron's Broom"));
    // Searches the menu alone, because the tower behind it may show the same title, and shows()
    // would find that as well.
    EXPECT_FALSE(findFront(
        [](auto& node) { return node.getReadableText() == "Where the Harbour Went"; }, findFront<AbsMenuLayer>()));
}

TEST_P(RaidStoryTest, AButtonOfNoChapterMarksTheNewStoriesOfAllSideChapters)
{
    // No chapter has the id "gone", so the button speaks for the side chapters as a whole. It is
    // marked with three stories read, as new ones are open then, and loses the mark once 1 to 20
    // are read.
    const auto button = add(RaidStoryButton::create(token(), "gone", {}));
    const auto isMarked = [&] {
        // The mark is brought up to date as the game runs, so it is read only after a step.
        step();
        return find({ 1 }, button)->isVisible();
    };
    EXPECT_FALSE(isMarked());
    setProgress(3, 2);
    EXPECT_TRUE(isMarked());
    tap(find({ 4 }, button)); // which nobody listens to
    setProgress(20, 2);
    EXPECT_FALSE(isMarked());
}

TEST_P(RaidStoryTest, ARaidIsEnteredFromItsBuildingAndLeadsBackToTheMap)
{
    setProgress(4, 2);
    open<RaidIdeaScene>();
    // Taps the building of the second raid. Its story plays first and then leads into the raid,
    // and going back has to end on the map, not at home.
    tap(onMap({ 928, 180 }));
    ASSERT_TRUE(desktop::readStory(*this));
    EXPECT_TRUE(engine::runningSceneAs<RaidEventScene>());
    wait(2.5f);
    savePicture("raid-event-clocks");
    back();
    EXPECT_TRUE(waitUntil([&] { return isOnMap(); }));
    // Story 4 had revealed the raid; having been visited, it must no longer count as newly
    // revealed.
    EXPECT_FALSE(RaidIdeaAreaController::isRevealedBy("4")) << "nor is it new any longer";
}

TEST_P(RaidStoryTest, TheFirstReadingOfAStoryPaysAndOpensTheNext)
{
    setProgress(1, 1);
    open<RaidStoryScene>();
    choose("Where the Harbour Went");
    choose("Under the Fog");
    EXPECT_FALSE(shows("One Lamp"));

    server.script("raid/story", server::fault::error(10100211), 1);
    read("Parley");
    EXPECT_TRUE(answer("api_unscheduled_error"));
    EXPECT_TRUE(answer("\"Parley\" couldn't be written down."));
    EXPECT_FALSE(RaidStoryBook::get("2"));

    // Taken before the request whose answer is lost, so the sum below covers both that reading and
    // the repeated one. Together they may pay 3000 once, not 6000.
    const long drops = UserData::getInstance()->getSC();
    server.script("raid/story", server::fault::lostAnswer(), 1);
    read("Parley");
    EXPECT_TRUE(answer("\"Parley\" couldn't be written down."));
    EXPECT_FALSE(RaidStoryBook::get("2"));

    choose("Parley");
    back(); // not while it plays
    ASSERT_TRUE(desktop::readStory(*this));
    EXPECT_TRUE(waitUntil([&] { return findFront<LineMessageNode>() != nullptr; }));
    wait(0.3f);
    savePicture("raid-story-reward");
    EXPECT_EQ(UserData::getInstance()->getSC(), drops + 3000);
    EXPECT_TRUE(shows("One Lamp")) << "already while the reward is told";
    // Story 2 is in the book by now, so this reading runs without a reward and the sum stays the
    // same.
    read("Parley");
    EXPECT_EQ(UserData::getInstance()->getSC(), drops + 3000);
}

TEST_P(RaidStoryTest, ATowerThatHasOutgrownTheTownStandsAboveTheCity)
{
    setProgress(4, 2);
    UserSettings::setLastAccessedRaidEvent("10001");
    open<RaidStoryScene>();
    choose("More chapters");
    choose("Nearly Midnight");
    choose("Winding Up");
    // Adds one story to the four already read, and five make a tower of three levels. The first
    // wait catches the growth halfway and the second lets it finish; the menu has to be gone then,
    // and the chapters have to be within reach again from the city.
    read("The One That Snores");
    wait(2);
    savePicture("raid-tower-grows");
    wait(6);
    EXPECT_FALSE(findFront<AbsMenuLayer>());
    EXPECT_TRUE(findFront<RaidStoryCityLayer>());
    choose("More chapters");
    EXPECT_TRUE(shows("The Baron's Broom"));
}

TEST_P(RaidStoryTest, AStoryThatRevealsARaidLeadsToTheMapBeforeTheChapterItOpensIsTold)
{
    // Ties the second raid to story 7. With six read, the next story both reveals that raid and
    // opens the fourth level, so the two compete for what comes first.
    support::Masters::put("raid_event_master",
        R"([{ "id": "10002", "schedule_id": "400000", "icon_image_path": "unit/image/frame/face0033.png",
            "required_raid_story_master_id": "7" }])");
    // Takes back the fixture's marks and restores only two of them. The story of chapter 4 has to
    // stay unread, as the last check tells by it that the map came first.
    UserSettings::resetRaidStoryChapterNovelStatus();
    for (const char* told : { "raid_level_3", "raid_chapter_3" })
        UserSettings::setReadRaidStoryChapterNovel(told);
    setProgress(6, 3, 3);
    open<RaidIdeaScene>();
    // Pushed rather than opened, so that the map lies beneath the tower as it does for a player
    // who came from there.
    engine::Director::getInstance().pushScene(RaidStoryScene::create(token()));
    // The tower is there before it takes any input, so the test waits until it calls itself free.
    ASSERT_TRUE(waitUntil([&] {
        const auto tower = findFront<RaidStoryCityLayer>();
        return tower && tower->isFree();
    }));
    choose("More chapters");
    choose("The Baron's Broom");
    choose("Black Footprints");
    read("A Bun on the Road");
    EXPECT_TRUE(waitUntil([&] { return isOnMap(); }));
    EXPECT_FALSE(UserSettings::isReadRaidStoryChapterNovel("raid_chapter_4"));
}

TEST_P(RaidStoryTest, TheIntroductionGoesOnWhereItWasInterrupted)
{
    // Follows one pointer of the lesson. Going back must not close it, and only a tap inside its
    // touch area leads on. The blue of one pixel in the sky is compared before the tap and one
    // step after it: it may stay or fall, but a rise would be a flash.
    const auto followPointer = [&] {
        ASSERT_TRUE(waitUntil([&] { return findFront<TutorialLayer>() != nullptr; }));
        wait(0.6f);
        back();
        EXPECT_TRUE(findFront<TutorialLayer>());
        const auto lightOfTheSky = [this] { return capture().getPixel(568, 100).b; };
        const int before = lightOfTheSky();
        tap(findFront<TutorialLayer>()->getTouchRect().center());
        step();
        EXPECT_LE(lightOfTheSky(), before) << "it goes dark without a flash";
        wait(1);
        settle();
    };
    // Puts the player back before the first lesson, undoing what both constructors have set up.
    UserSettings::setFinishedRaidTutorialPage(RaidTutorialPage::STORY_TOWER, false);
    device.update("quest_book", R"({ "a": "not_played", "b": "450101", "c": [] })");
    setProgress(0, 0);
    open<RaidIdeaScene>();
    tap(onMap({ 568, 220 }));
    settle();
    choose("Where the Harbour Went");
    savePicture("raid-sections-first");
    EXPECT_TRUE(shows("After battle 1"));
    choose("A Thick Morning");
    read("Not at Home");
    ASSERT_TRUE(waitUntil([&] { return isOnMap(); }));
    // The story is read but the pointer isn't followed, so each return to the map has to begin
    // with the story again. Only the third time is the pointer followed, and it leads into the
    // raid.
    for (int start = 0; start < 2; ++start) { // the second as after a restart
        ASSERT_TRUE(desktop::readStory(*this));
        EXPECT_TRUE(waitUntil([&] { return findFront<TutorialLayer>() != nullptr; }));
        open<RaidIdeaScene>();
    }
    ASSERT_TRUE(desktop::readStory(*this));
    followPointer();
    EXPECT_TRUE(engine::runningSceneAs<RaidEventScene>());

    // The first battle counts as fought from here on, which brings the second half: a story and a
    // pointer on the map, another pointer in the tower, and a closing story. After that the map
    // has to stay silent.
    device.update("quest_book", R"({ "a": "played", "b": "450101", "c": [] })");
    setProgress(1, 1);
    open<RaidIdeaScene>();
    ASSERT_TRUE(desktop::readStory(*this));
    followPointer();
    open<RaidStoryScene>();
    followPointer();
    back(); // not during the lesson
    wait(1);
    ASSERT_TRUE(desktop::readStory(*this));
    EXPECT_TRUE(shows("Under the Fog"));
    open<RaidIdeaScene>();
    EXPECT_FALSE(findFront<NovelLayer>());
}

TEST_P(RaidStoryTest, WhatClosesWhileTheMapIsOpenIsGoneFromItAndTeachesNothing)
{
    setProgress(4, 2);
    open<RaidIdeaScene>();
    // The raid closes after the map has been drawn, so its building can still be tapped but must
    // lead nowhere.
    support::Masters::put("raid_event_master", R"([{ "id": "10002", "schedule_id": "none" }])");
    tap(onMap({ 928, 180 }));
    wait(0.5f);
    EXPECT_TRUE(isOnMap());
    savePicture("raid-map-closed");

    // Makes the tower's lesson due again and closes the first chapter, so if no pointer and no
    // story appear, it is because there is nothing left to teach.
    UserSettings::setFinishedRaidTutorialPage(RaidTutorialPage::STORY_TOWER, false);
    support::Masters::put(
        "raid_story_chapter_master", R"([{ "id": "1", "chapter": 1, "schedule_master_id": "none" }])");
    open<RaidStoryScene>();
    EXPECT_FALSE(findFront<TutorialLayer>());
    open<RaidIdeaScene>();
    EXPECT_FALSE(findFront<NovelLayer>());
    back();
    EXPECT_TRUE(waitUntil(engine::runningSceneAs<HomeScene>));
}

INSTANTIATE_TEST_SUITE_P(Displays, RaidStoryTest, testing::Values(support::NORMAL_DISPLAY, support::WIDE_DISPLAY));
