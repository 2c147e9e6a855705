/*
 * Checks how scenes slide in and out, how the back key pops them, how wide displays are laid out
 * and how a walk script is played. The slide tests open a small scene whose one panel is moved by
 * SceneBase, and read its position after short waits.
 */
#include "game/app/SceneBase.h"
#include "desktop/pilot/Walk.h"
#include "game/ui/ScreenResolution.h"
#include "game/ui/dialogs/CommonDialog.h"
#include "tests/support/Screen.h"

using namespace engine;
using namespace korvan;

namespace {

struct SlidingScene : SceneBase {
    bool init()
    {
        addChild(panel);
        // Being a child only puts the panel on display. It is also listed in contents, before
        // setUpAnimation is called, so that it takes part in the slide.
        contents.push_back(panel);
        enterAnimationCallback = [this] { ++arrivals; };
        setUpAnimation();
        return SceneBase::init();
    }

    Ref<Node> panel = Node::create();
    int arrivals = 0;
};

}

TEST(SceneBase, ContentSlidesInFromTheRightAndBackFromTheLeft)
{
    support::Screen screen;
    auto scene = screen.open(create<SlidingScene>());
    EXPECT_EQ(scene->panel->getPositionX(), 300);
    screen.wait(0.2f);
    EXPECT_EQ(scene->panel->getPositionX(), 0);
    EXPECT_EQ(scene->panel->getOpacity(), 255);

    // The callback pushes the next scene, which leaves the panel parked at -300 for the way back.
    scene->playPushAnimation([] { Director::getInstance().pushScene(SceneBase::create()); });
    screen.wait(0.2f);
    EXPECT_NE(runningScene(), scene.get());
    EXPECT_EQ(scene->panel->getPositionX(), -300);

    screen.back();
    screen.wait(0.2f);
    EXPECT_EQ(scene->panel->getPositionX(), 0);
    // One arrival for the first entry and one for the return.
    EXPECT_EQ(scene->arrivals, 2);
}

TEST(SceneBase, TwoBackKeysInOneFramePopOneScene)
{
    support::Screen screen;
    Director::getInstance().pushScene(SceneBase::create());
    screen.step();
    // Two scenes are open and no frame runs between the calls, so a second pop would take away the
    // last one.
    SceneBase::getRunning()->onAndroidBackKeyPressed();
    SceneBase::getRunning()->onAndroidBackKeyPressed();
    EXPECT_EQ(Director::getInstance().getSceneCount(), 1);
}

TEST(ScreenResolution, WideDisplaysShowMoreAndVeryWideOnesKeepAMargin)
{
    struct Case {
        Size frame;
        float offset;
        int margin;
    };
    // The offset is half of what exceeds 1136 points at a height of 640. A frame of 2160 by 1080
    // is 1280 points wide, so (1280 - 1136) / 2 = 72. The 16:9 frame exceeds it by less than 2
    // points and counts as normal.
    for (auto [frame, offset, margin] : { Case{ { 1920, 1080 }, 0, 0 }, { { 2048, 1536 }, 0, 0 },
             { { 1200, 640 }, 32, 0 }, { { 2160, 1080 }, 72, 50 } }) {
        View::getInstance().setFrameSize(frame);
        ScreenResolution::setupResolution();
        EXPECT_EQ(ScreenResolution::getOffsetXForSuperWideScreen(), offset);
        EXPECT_EQ(ScreenResolution::getSuperWideScreenMarginRight(), margin);
    }
}

TEST(Walk, PlaysItsLinesAndNamesTheFirstThatFails)
{
    support::Screen screen;
    auto dialog = CommonDialog::createYesNo(nullptr, "Ride on?");
    dialog->setYesCallback(dialog->dismissAfter([] { CommonDialog::create(nullptr, "Off we go")->show(); }));
    dialog->show();

    support::TempFolder folder;
    std::string walk = folder.write("ride.walk",
        "// A question and its answer\nsee \"Ride on\"\nwait 0.3\ntap #10\ngone \"Ride on\"\nback\ngone \"Off we "
        "go\"\nwait soon\n");
    EXPECT_EQ(desktop::playWalk(walk, screen, folder.path()), walk + ":8: can't be read: wait soon");
}
