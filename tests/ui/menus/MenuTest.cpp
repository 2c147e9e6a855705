/*
 * Tests a menu that slides in from the right over a scene, and the list that lays out its rows.
 * Touches, holds and the back key go in through a simulated screen; the menu notes what reached
 * its rows in heard, as in "tap 2" or "hold 1", and the fixture's listener counts the touches that
 * still get to the scene beneath. Time matters, as slides, long presses and the pause after a tap
 * are told apart by the waits between steps. The MenuList tests leave the menu out and put the
 * list straight into a scroll view.
 */
#include "game/app/SceneBase.h"
#include "game/ui/dialogs/CommonDialog.h"
#include "game/ui/layers/LoadingLayer.h"
#include "game/ui/scroll/FastScrollView.h"
#include "tests/support/Ears.h"
#include "tests/ui/menus/SampleMenus.h"

namespace menus {
namespace {

constexpr Point BESIDE{ 200, 300 };

class Menu : public testing::Test {
protected:
    Menu()
    {
        // Counts the touches that get past the layers above the scene. The counter is positive
        // after the increment, so the answer is false and the scene claims no touch.
        runningScene()->addListener({ .onBegan = [this](const Touch&) { return ++touchesOnScene < 0; } });
    }

    bool sceneTakesTouches()
    {
        int before = touchesOnScene;
        screen.tap(BESIDE);
        return touchesOnScene > before;
    }

    support::Screen screen;
    int touchesOnScene = 0;
};

TEST_F(Menu, TakesNoTapWhileItSlidesInAndNoneForASecondAfterOne)
{
    auto menu = TextMenu::create(screen.token());
    menu->setOnDidFinishedShowCallback([&heard = menu->heard] { heard = "shown"; });
    constexpr Point ON_THE_LIST{ 900, 320 };
    // The menu exists but is not shown yet, so this touch reaches the scene: it is the 1 in the
    // last check, and the later ones add nothing.
    screen.tap(ON_THE_LIST);
    menu->show();
    EXPECT_GT(menu->middleOf(0).x, visibleSize().width);
    screen.step(5);
    screen.tap(ON_THE_LIST); // still part of a double tap
    EXPECT_EQ(menu->heard, "");

    screen.wait(0.1f);
    screen.tapText("Row 2");
    // Row 3 comes about 0.8 s after Row 2 and is dropped; Row 4 comes after a full second and
    // counts, so a dropped tap does not start the second anew.
    screen.wait(0.8f);
    screen.tapText("Row 3");
    screen.wait(0.2f);
    screen.tapText("Row 4");
    screen.wait(1);
    menu->setSelectable(false);
    screen.tapText("Row 5");
    EXPECT_EQ(menu->heard, "shown, tap 2, tap 4");
    EXPECT_EQ(touchesOnScene, 1);
}

TEST_F(Menu, ScrollsToItsLastRowWithoutSelectingAny)
{
    auto menu = openMenu(screen);
    screen.drag(menu->middleOf(5), menu->middleOf(0), 0.15f);
    screen.wait(1.1f);
    EXPECT_EQ(menu->heard, "");
    EXPECT_NEAR(menu->getBoundingBoxByIndex(11).minY(), 30, 0.5);

    screen.tap({ menu->middleOf(0).x, 600 }); // the title, with rows scrolled under it
    screen.tapText("Row 11");
    EXPECT_EQ(menu->heard, "tap 11");
}

TEST_F(Menu, StaysUnderTheFingerWhenRowsComeOrGoByThemselves)
{
    // first and last are the numbers of the rows listed after the change; before it they are 0 and
    // 20. Row 8 then has the index 8 - first: with row 0 gone it is 7, with a row -1 added it is
    // 9.
    const struct {
        const char* change;
        int first;
        int last;
    } CASES[] = { { "one above goes", 1, 20 }, { "one above comes", -1, 20 }, { "one below goes", 0, 19 },
        { "one below comes", 0, 21 } };
    for (const auto& [change, first, last] : CASES) {
        SCOPED_TRACE(change);
        putSections(screen);
        const auto menu = openMenu(screen, 21);
        menu->getScroll()->scrollToPoint({ 0, -700 }, false);
        menu->row(0)->setScheduleString(std::vector<std::string>{ "open" });
        screen.press(menu->middleOf(8));
        screen.moveTo(menu->middleOf(8) + Point(0, 40));
        const Point finger = menu->middleOf(8);

        setClock(NOW + 4 * Time::DAY);
        menu->first = first;
        menu->count = last + 1 - first;
        EXPECT_TRUE(screen.waitUntil([&] { return std::ssize(menu->getItems()) == menu->count; }));
        EXPECT_NEAR(menu->middleOf(8 - first).y, finger.y, 0.5);
        screen.moveTo(finger + Point(0, 30));
        EXPECT_NEAR(menu->middleOf(8 - first).y, finger.y + 30, 0.5);
        screen.release();
        menu->removeFromParent();
    }
}

TEST_F(Menu, APressedRowSwellsAndLetsGoWhenTheFingerLeavesOrIsCancelled)
{
    auto menu = openMenu(screen, 3);
    screen.press(menu->middleOf(0));
    screen.wait(0.15f);
    EXPECT_FLOAT_EQ(menu->row(0)->getBaseButton()->getScaleY(), 1.25f);
    screen.moveTo(BESIDE);
    screen.wait(0.6f);
    EXPECT_FLOAT_EQ(menu->row(0)->getBaseButton()->getScaleY(), 1);
    screen.moveTo(menu->middleOf(0));
    screen.release();

    screen.press(menu->middleOf(1));
    screen.wait(0.15f);
    screen.cancelTouch();
    screen.wait(0.6f);
    EXPECT_FLOAT_EQ(menu->row(1)->getBaseButton()->getScaleY(), 1);
    EXPECT_EQ(menu->heard, "");
}

TEST_F(Menu, ALongPressIsNoTapUnlessItHasNothingToShowAndBlocksNothing)
{
    auto menu = openMenu(screen);
    screen.hold(menu->middleOf(1), 0.6f);
    // 0.4 s is still a tap, 0.6 s is a long press. This tap follows the long press at once, so a
    // long press does not start the second in which taps are dropped; a tap does, hence the wait
    // after it.
    screen.hold(menu->middleOf(2), 0.4f);
    screen.wait(1);
    menu->hasDetails = false;
    screen.hold(menu->middleOf(3), 0.6f);
    EXPECT_EQ(menu->heard, "hold 1, tap 2, hold 3, tap 3");
}

TEST_F(Menu, ATapBelongsToTheRowAndTheFingerThatBeganIt)
{
    auto menu = openMenu(screen, 3);
    menu->row(1)->lock();
    Point edge{ menu->middleOf(0).x, menu->getBoundingBoxByIndex(0).minY() };
    screen.press(edge + Point(0, 4));
    screen.press(menu->middleOf(2), 1);
    screen.release(1);
    // The finger slides only 14 units, from 4 above the edge to 10 below: too little to scroll,
    // and the tap stays with row 0, where it began.
    screen.moveTo(edge - Point(0, 10));
    screen.release();
    EXPECT_EQ(menu->heard, "tap 0");
}

TEST_F(Menu, NewRowsEndThePressOnAnOldOne)
{
    auto menu = openMenu(screen);
    screen.press(menu->middleOf(4));
    menu->count = 2;
    menu->refreshItemNode();
    screen.wait(0.6f);
    screen.release();
    EXPECT_EQ(menu->heard, "");
    EXPECT_FALSE(screen.shows("Row 2"));
}

TEST_F(Menu, ALockedRowTellsWhyOrStaysSilent)
{
    auto menu = openMenu(screen, 3);
    menu->row(0)->lock();
    menu->row(1)->lock();
    menu->row(1)->setLockedMessage("Clear chapter 1 first.");

    screen.press(menu->middleOf(0));
    screen.wait(0.15f);
    EXPECT_FLOAT_EQ(menu->row(0)->getBaseButton()->getScaleY(), 1);
    screen.release();
    EXPECT_FALSE(screen.findFront<CommonDialog>());

    screen.tapText("Row 1");
    screen.step();
    EXPECT_EQ(support::Ears::hear(), "locked");
    screen.wait(0.3f);
    screen.back();
    screen.wait(0.5f);
    ASSERT_TRUE(screen.shows("Clear chapter 1 first."));
    screen.tapText("OK");
    screen.wait(0.3f);
    EXPECT_FALSE(screen.findFront<CommonDialog>());
    EXPECT_EQ(menu->heard, "");

    menu->row(1)->unlock();
    screen.tapText("Row 1");
    EXPECT_EQ(menu->heard, "tap 1");
}

TEST_F(Menu, TheBackKeyClosesItOnceWhileTheSceneTakesNoTouch)
{
    auto menu = openMenu(screen);
    std::string steps;
    menu->setOnWillDismissCallback([&] { steps += "will "; });
    menu->setOnDismissedCallback([&] { steps += menu->getParent() ? "did" : "did, too late"; });
    screen.back();
    EXPECT_NE(support::Ears::hear().find("cancel"), std::string::npos);
    // The scene stops counting the menu as a dialog as soon as it starts to leave, but touches
    // stay blocked until the slide ends.
    EXPECT_FALSE(SceneBase::getRunning()->isShowingDialog());
    menu->dismiss();
    EXPECT_FALSE(sceneTakesTouches());
    EXPECT_EQ(steps, "will ");

    screen.wait(0.3f);
    EXPECT_EQ(steps, "will did");
    EXPECT_FALSE(menu->getParent());
    EXPECT_TRUE(sceneTakesTouches());
}

TEST_F(Menu, RemovedInTheMiddleOfItsSlideItGivesTheTouchesBack)
{
    auto menu = openMenu(screen);
    menu->dismiss();
    screen.step(3);
    menu->removeFromParent();
    EXPECT_TRUE(sceneTakesTouches());
}

TEST(WideMenu, OnlyATouchBesideTheListClosesIt)
{
    support::Screen screen(support::WIDE_DISPLAY);
    Rect list = AbsMenuLayer::getGlobalBoundingRect(TextMenu::create(screen.token())->getScroll());
    // The list's left edge is the border itself, while on the right about 45 units beyond the edge
    // still belong to the list: 44 keeps the menu open and 46 closes it. The last row touches well
    // outside with closing switched off.
    const struct {
        float x;
        bool isEnabled;
        bool closes;
    } cases[] = {
        { list.minX() - 2, true, true },
        { list.minX() + 2, true, false },
        { list.maxX() + 44, true, false },
        { list.maxX() + 46, true, true },
        { 100, false, false },
    };
    for (auto [x, isEnabled, closes] : cases) {
        screen.tap({ x, 620 });
        auto menu = TextMenu::create(screen.token());
        menu->show();
        menu->setDissmissEnabled(isEnabled);
        screen.step(12);
        screen.tap({ x, 620 }); // still part of a double tap on what has opened the menu
        screen.wait(0.35f);
        EXPECT_TRUE(menu->getParent()) << x;
        screen.tap({ x, 620 });
        screen.wait(0.35f);
        EXPECT_EQ(!menu->getParent(), closes) << x;
        menu->removeFromParent();
    }
}

TEST_F(Menu, ALeftPanelComesAndGoesWithIt)
{
    auto menu = TextMenu::create(screen.token());
    auto panel = ColorLayer::create({}, { 300, 640 });
    menu->addChild(panel);
    menu->setLeftMenuNode(panel);
    menu->show();
    EXPECT_FLOAT_EQ(panel->getPositionX(), -400);
    screen.wait(0.2f);
    EXPECT_NEAR(panel->getPositionX(), 0, 0.01);
    menu->dismiss();
    screen.wait(0.35f);
    EXPECT_LT(panel->getPositionX(), -300) << "also where the edge is farther than the margin";
}

TEST_F(Menu, ListsWhatTheLatestSetUpAnswerGives)
{
    auto menu = TextMenu::create(screen.token(), 2);
    std::vector<std::function<void()>> answers;
    menu->setSetupItemsCompletionCallback([&](AbsMenuLayer::Nodes rows, auto list) {
        rows.insert(rows.begin(), ColorLayer::create({}, { 400, 50 }));
        // Each set-up is answered later, by hand: the closure keeps its own copies of the rows and
        // of list, so an answer can come late, out of order or twice.
        answers.push_back([=] { list(rows); });
    });
    menu->showWithoutAnimation(false);
    menu->refreshItemNode();
    ASSERT_EQ(answers.size(), 2u);
    // The answer to the first set-up is out of date since refreshItemNode asked again, so it must
    // list nothing.
    answers[0]();
    EXPECT_FALSE(screen.shows("Row 0"));

    answers[1]();
    // Item 0 is the plain layer put in front, which reports no tap; Row 0 is therefore item 1.
    screen.tap(menu->middleOf(0));
    screen.wait(1.1f);
    screen.tapText("Row 0");
    EXPECT_EQ(menu->heard, "tap 1");

    menu->removeFromParent();
    menu = nullptr;
    answers[1]();
}

TEST_F(Menu, ADialogOverALoadingLayerOverAMenuCloseInEveryOrder)
{
    // Starts in sorted order, since next_permutation walks on from there: all six orders come up
    // before found is false.
    std::string order = "dlm";
    do {
        SCOPED_TRACE(order);
        auto menu = openMenu(screen, 3);
        auto loading = LoadingLayer::create();
        loading->show();
        auto dialog = CommonDialog::create(screen.token(), "Hello");
        dialog->show(ZOrder::TOP);
        screen.wait(0.3f);

        for (char closing : order) {
            // By hand where a player could, else as the game would.
            if (closing == 'd')
                screen.tapText("OK");
            else if (closing == 'l')
                loading->dismiss();
            else if (SceneBase::getRunning()->getTopBackableLayer() == menu)
                screen.back();
            else
                menu->dismiss();
            screen.wait(0.35f);
            EXPECT_FALSE((closing == 'd' ? dialog->getParent()
                    : closing == 'l'     ? loading->getParent()
                                         : menu->getParent()));
            // Touches are tried only while the dialog or the loading layer is left, as a tap
            // beside the list can close a menu that stands alone.
            bool isCovered = dialog->getParent() || loading->getParent();
            if (isCovered)
                EXPECT_FALSE(sceneTakesTouches());
        }
        EXPECT_FALSE(SceneBase::getRunning()->isShowingDialog());
        EXPECT_TRUE(sceneTakesTouches());
    } while (std::ranges::next_permutation(order).found);
}

TEST_F(Menu, AThousandLeaveNothingBehind)
{
    screen.step();
    screen.expectNothingLeftBehind(1000, [&, token = screen.token()] {
        auto menu = TextMenu::create(token, 1);
        menu->showWithBlack();
        menu->setMonthlyTicketAnimation();
        menu->row(0)->setNewSpriteAction();
        screen.runFrame(0.2f);
        screen.tap(menu->middleOf(0));
        ASSERT_EQ(menu->heard, "tap 0");
        screen.back();
        screen.runFrame(0.4f);
    });
}

class MenuList : public testing::Test {
protected:
    MenuList()
    {
        view->setContentSize({ 300, 400 });
        list->setupScroll(view);
    }

    void listHeights(std::vector<float> heights)
    {
        MenuListLayer::Nodes nodes;
        for (float height : heights) {
            nodes.push_back(Node::create());
            nodes.back()->setContentSize({ 200, height });
        }
        list->setupList(nodes, true);
    }

    Point placeOf(int index) const { return list->getItems()[index]->getPosition(); }

    support::Screen screen;
    Ref<FastScrollView> view = screen.add(FastScrollView::create());
    Ref<MenuListLayer> list = MenuListLayer::create(screen.token());
};

TEST_F(MenuList, AShortOneHangsFromTheTopWithItsMargin)
{
    listHeights({ 100, 80 });
    // 400, less 20 of margin and half of 100, is 330. The next row starts 5 below the first: 400 -
    // 20 - 100 - 5 - 40 = 235.
    EXPECT_EQ(placeOf(0), Point(150, 330));
    EXPECT_EQ(placeOf(1), Point(150, 235));
    EXPECT_EQ(list->getScrollContentSize().height, 400);

    list->setTopMargin(ColorLayer::create({}, { 10, 20 }));
    list->setAnchorBottomLeft(true);
    listHeights({ 100 });
    EXPECT_EQ(list->getTopMargin()->getPositionY(), 360);
    EXPECT_EQ(placeOf(0), Point(0, 255));
}

TEST_F(MenuList, WhatRunsInARowGoesOnWhenItIsListedAgain)
{
    const auto row = Node::create();
    int beats = 0;
    row->schedule("beat", 1, [&] { ++beats; });
    for (const MenuListLayer::Nodes& nodes : { MenuListLayer::Nodes{ row }, {}, { row }, { row } })
        list->setupList(nodes, true);
    screen.wait(1.1f);
    // 0 beats would mean that leaving the list had ended the schedule, more than 1 that listing
    // the row again had doubled it.
    EXPECT_EQ(beats, 1);
}

TEST_F(MenuList, ScrollsToANodeButNotPastTheTop)
{
    auto offsetOf = [&](int index) {
        list->scrollToIndex(index, false);
        return -view->getScrollLayer()->getPositionY();
    };
    listHeights({ 200, 200, 200, 200 });
    // The content is 20 + 4 * 200 + 3 * 5 + 30 = 865 high, and offsets count from its bottom. The
    // last node goes to the very end, 0. Others come to the lower edge of the view: index 2 lies
    // at 30 + 200 + 5 = 235. Index 0 lies at 645, which would show space above the list, so its
    // offset stops at 865 - 400 = 465.
    EXPECT_EQ(offsetOf(3), 0);
    EXPECT_EQ(offsetOf(2), 235);
    EXPECT_EQ(offsetOf(0), 865 - 400);

    list->setHelpMessage("Help");
    // The help message raises the last row's lower edge from 30 to 87; 100 is half the row's
    // height.
    EXPECT_EQ(placeOf(3).y, 87 + 100);
    EXPECT_EQ(offsetOf(3), 87);
}

}
}
