/*
 * Checks that the tutorial leads from the home to the screen of a lesson and copes with
 * interruptions on the way. teach() writes the master records and sets the stored progress and
 * page, so it has to run before the home enters or starts its tutorial. A lesson then alternates
 * between stories to read and a TutorialLayer whose finger marks the place to tap. The tests leave
 * about 0.6 seconds between steps for the next pointer or menu to appear.
 */
#include "desktop/pilot/readStory.h"
#include "engine/dispatch/Queue.h"
#include "game/app/openScreen.h"
#include "game/flow/SceneManager.h"
#include "game/screens/decks/UnitOrganizationTopScene.h"
#include "game/screens/gacha/GachaTopScene.h"
#include "game/screens/growth/EvolveComposeScene.h"
#include "game/screens/growth/enhancing/EnhanceTopScene.h"
#include "game/screens/other/UserNameDialog.h"
#include "game/screens/quest/world/StoryScene.h"
#include "game/screens/story/NovelLayer.h"
#include "game/ui/dialogs/CommonDialog.h"
#include "game/ui/menu/AbsMenuLayer.h"
#include "game/ui/tutorial/TutorialFingerNode.h"
#include "game/ui/tutorial/TutorialLayer.h"
#include "game/userdata/UserData.h"
#include "tests/screens/home/arrival/Homecoming.h"
#include "tests/support/Masters.h"
#include "tests/support/Rider.h"

#include <fmt/format.h>

using namespace engine;
using namespace korvan;

namespace {

// One row of the table: where a lesson starts, what the player meets, and what is stored when it
// leaves the home or stops.
struct Lesson {
    const char* type;
    int page;
    const char* trail; // "*" is a guided tap
    int pageAfter;
    // 1 means that the lesson is still under way, 2 that it is over, since teach() puts it second
    // in the sequence.
    int progressAfter = 1;
};

// The row for gacha at page 2 reads: story s0, a tap, story s1, a tap, then the gacha screen with
// page 2 stored. An empty trail means that the home doesn't lead anywhere.
const Lesson LESSONS[] = {
    { "quest", 0, "s0 * story", 1 },
    { "enhance", 0, "s0 * * enhance", 2 },
    { "evolve", 3, "s0 * * evolve", 2 },
    { "deck", 0, "s0 * * decks", 0, 2 }, // which ends there, since no seat is free
    { "deck", 6, "s5 * story", 0 },
    { "gacha", 2, "s0 * s1 * gacha", 2 },
    { "gacha", 4, "s4 * * decks", 6 },
    { "supporter", 3, "s0 * * * rename", 3 },
    { "supporter", 5, "s1", 0, 2 },
    { "special_quest", 0, "s0", 0, 2 },
    { "friend", 2, "", 0 },
};

class Lessons : public testing::TestWithParam<Lesson> {
protected:
    // The server's player gets the same progress that teach() sets on the phone, so the two agree.
    // GetParam() must stay out of here, because the TEST_F tests share this fixture and have no
    // parameter.
    void SetUp() override
    {
        support::Rider::withId(screen.server, UserData::getInstance()->getID()).act([](server::Call& call) {
            call.player.info().set("tutorial_progress", 1);
        });
    }

    Homecoming screen;
};

void teach(const char* type, int page)
{
    // Progress 1 puts content 1 in the past, so the lesson under test is content 2, the last of
    // the sequence.
    support::Masters::put(
        "tutorial_sequence", R"([{ "id": "1", "contents": [{ "content_id": "1" }, { "content_id": "2" }] }])");
    support::Masters::put("tutorial_content",
        fmt::format(
            R"([{{ "id": "2", "type": "{}", "novel_master_ids": ["s0", "s1", "s2", "s3", "s4", "s5"] }}])", type));
    UserData::getInstance()->setTutorialProgress(1);
    UserData::getInstance()->setTutorialPage(page);
}

// Where a lesson goes on; null while the home leads.
const char* findLessonScreen(desktop::Pilot& pilot)
{
    // The name dialog is not a scene of its own, so it is looked for before the running scene is
    // asked.
    return pilot.findFront<UserNameDialog>()         ? "rename"
        : runningSceneAs<StoryScene>()               ? "story"
        : runningSceneAs<UnitOrganizationTopScene>() ? "decks"
        : runningSceneAs<GachaTopScene>()            ? "gacha"
        : runningSceneAs<EnhanceTopScene>()          ? "enhance"
        : runningSceneAs<EvolveComposeScene>()       ? "evolve"
                                                     : nullptr;
}

}

TEST_P(Lessons, LeadTapByTapToTheirScreen)
{
    teach(GetParam().type, GetParam().page);
    screen.comeBack();
    // Five turns suffice for the longest trails, such as "s0 * * * rename" with five entries. A
    // turn that finds no screen, pointer or story notes nothing, which is how the empty trail
    // comes about.
    for (int turn = 0; turn < 5; ++turn) {
        screen.wait(0.6f);
        screen.settle();
        if (const char* screenName = findLessonScreen(screen)) {
            screen.note(screenName);
            break;
        }
        if (auto* pointer = screen.findFront<TutorialLayer>()) {
            screen.note("*");
            screen.tap(pointer->getFingerNode()->getPosition());
        } else if (auto* story = screen.findFront<NovelLayer>()) {
            screen.note(story->getNovelId());
            ASSERT_TRUE(desktop::readStory(screen));
        }
    }
    EXPECT_EQ(screen.trail, GetParam().trail);
    EXPECT_EQ(UserData::getInstance()->getTutorialPage(), GetParam().pageAfter);
    EXPECT_EQ(UserData::getInstance()->getTutorialProgress(), GetParam().progressAfter);
    // A lesson that ends at home must not leave the board blocked.
    if (runningSceneAs<HomeScene>())
        EXPECT_FALSE(screen.home().isBoardCovered());
}

// Test names have to be unique, so two rows may not share both type and page.
INSTANTIATE_TEST_SUITE_P(HomeTutorial, Lessons, testing::ValuesIn(LESSONS),
    [](auto row) { return fmt::format("{}_{}", row.param.type, row.param.page); });

TEST_F(Lessons, GoOnWhereTheyWereWhenAnotherSceneHasComeAndGone)
{
    teach("deck", 0);
    screen.comeBack();
    ASSERT_TRUE(desktop::readStory(screen));
    for (int tap = 0; tap < 2; ++tap) {
        screen.wait(0.6f);
        // The interruption comes before both taps, so the pointer has to be there again after the
        // home re-enters, first on the board and then in the menu.
        screen.letAnotherSceneComeAndGo();
        screen.wait(0.6f);
        screen.tap(screen.findFront<TutorialLayer>()->getFingerNode()->getPosition());
    }
    EXPECT_TRUE(screen.waitUntil(runningSceneAs<UnitOrganizationTopScene>));
    EXPECT_FALSE(screen.findFront<TutorialLayer>());
}

TEST_F(Lessons, LeaveTheMenuFreeWhenTheirNextScreenDoesntCome)
{
    teach("enhance", 0);
    screen.comeBack();
    ASSERT_TRUE(desktop::readStory(screen));
    const auto waitForPointer = [&] {
        screen.wait(0.6f);
        return screen.findFront<TutorialLayer>()->getFingerNode()->getPosition();
    };
    screen.tap(waitForPointer());
    const Point entry = waitForPointer();
    screen.tap(entry);
    // An empty move is requested right after the tap, and the home has to be still running 0.6
    // seconds later. The entry must then answer a second tap at the same place.
    moveInNextFrame([] {});
    screen.wait(0.6f);
    ASSERT_TRUE(runningSceneAs<HomeScene>());
    screen.tap(entry);
    EXPECT_TRUE(screen.waitUntil(runningSceneAs<EnhanceTopScene>));
}

TEST_F(Lessons, WaitUntilANoticeIsClosed)
{
    teach("enhance", 0);
    screen.comeBack();
    ASSERT_TRUE(desktop::readStory(screen));
    screen.wait(0.6f);
    // The notice appears while the pointer is up, and its button has to be within reach all the
    // same. Once it is closed, the pointer must still lead to the menu.
    CommonDialog::create(nullptr, "The line was lost.")->show();
    screen.wait(0.6f);
    ASSERT_TRUE(screen.tapText("OK"));
    screen.wait(0.6f);
    EXPECT_FALSE(screen.shows("The line was lost."));
    screen.tap(screen.findFront<TutorialLayer>()->getFingerNode()->getPosition());
    EXPECT_TRUE(screen.findFront<AbsMenuLayer>());
}

TEST_F(Lessons, CloseTheMenuThatTheLastOneHasLeftOpen)
{
    screen.comeBack();
    ASSERT_TRUE(screen.playThrough());
    ASSERT_TRUE(screen.tapText("Units"));
    screen.wait(0.6f);
    ASSERT_TRUE(screen.findFront<AbsMenuLayer>());
    teach("enhance", 0);
    // teach() changes stored values; the home takes up the lesson when it enters again, and has to
    // clear the open menu away before pointing at the board.
    screen.letAnotherSceneComeAndGo();
    ASSERT_TRUE(desktop::readStory(screen));
    screen.wait(0.6f);
    EXPECT_TRUE(screen.findFront<TutorialLayer>());
    EXPECT_FALSE(screen.findFront<AbsMenuLayer>());
}

TEST_F(Lessons, AboutNamesEndAlsoOnANewDay)
{
    screen.comeBack();
    ASSERT_TRUE(screen.playThrough());
    teach("supporter", 5);
    // Page 5 of this lesson reads one story and ends, as in the table. With the flag for a new day
    // already set, the progress must still reach 2.
    SceneManager::getInstance()->setForceReboot(true);
    screen.home().startTutorial();
    ASSERT_TRUE(desktop::readStory(screen));
    screen.settle();
    EXPECT_EQ(UserData::getInstance()->getTutorialProgress(), 2);
}

class Pointer : public testing::TestWithParam<bool> {};

TEST_P(Pointer, StandsOnTheBoardsButton)
{
    Homecoming screen(GetParam() ? support::WIDE_DISPLAY : support::NORMAL_DISPLAY);
    for (std::string type : { "quest", "deck" }) {
        teach(type.c_str(), 0);
        screen.comeBack();
        ASSERT_TRUE(desktop::readStory(screen));
        screen.wait(0.9f);
        screen.savePicture("tutorial-" + type);
        EXPECT_TRUE(screen.findFront<TutorialLayer>());
        // The check taps the side menu's button, which is not the target, so the pointer layer has
        // to swallow that tap and the menu must stay shut.
        EXPECT_FALSE(screen.isBoardAlive());
    }
}

INSTANTIATE_TEST_SUITE_P(HomeTutorial, Pointer, testing::Bool());

TEST(TutorialLayer, CountsOneTapOnItsTargetAndLetsNoneThrough)
{
    support::Screen screen;
    int beneath = 0;
    std::vector<int> pagesSeen;
    // Counts the touches that get past the pointer. Returning false leaves them unclaimed.
    runningScene()->addListener({ .onBegan = [&](const Touch&) { return ++beneath, false; } });
    auto pointer = TutorialLayer::create(Rect(200, 300, 40, 40));
    pointer->setCallback([&] { pagesSeen.push_back(UserData::getInstance()->getTutorialPage()); });
    runningScene()->addChild(pointer);
    // The target grows by 30 on each side: 200 - 30 = 170, 300 - 30 = 270 and 40 + 60 = 100.
    EXPECT_EQ(pointer->getTouchRect(), Rect(170, 270, 100, 100));

    const Point inside(175, 275);
    // At x 150 this point lies 20 to the left of the touch rect. A tap has to begin and end inside
    // the rect, so neither drag counts.
    const Point inHoleOnly(150, 275);
    screen.tap(inHoleOnly);
    screen.drag(inHoleOnly, inside);
    screen.drag(inside, inHoleOnly);
    EXPECT_TRUE(pagesSeen.empty());

    screen.press(inside);
    bool isShadedToTheEnd = false;
    // Queued between press and release, this looks at the layer while the release is being
    // handled. It must still be in the scene then, and gone afterwards.
    mainQueue().async([&] { isShadedToTheEnd = pointer->getParent(); });
    screen.release();
    EXPECT_TRUE(isShadedToTheEnd) << "or the screen flashes before what the tap opens";
    // The callback has run once, and page 1 was already stored when it did.
    EXPECT_EQ(pagesSeen, std::vector{ 1 });
    EXPECT_EQ(beneath, 0);
    EXPECT_FALSE(pointer->getParent());

    // With height 0 the target's top and bottom share one y, so the switch is exact: 150 still
    // gives DOWN, 150.5 gives UP.
    auto fingerAt = [](float y) { return TutorialLayer::create(Rect(0, y, 9, 0))->getFingerNode()->getType(); };
    EXPECT_EQ(fingerAt(150), TutorialFingerNode::DOWN);
    EXPECT_EQ(fingerAt(150.5f), TutorialFingerNode::UP);
}
