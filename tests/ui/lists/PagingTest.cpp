/*
 * Checks how pages are turned by arrows, swipes and drags. CyclicScrollTest keeps one row of pages
 * on a screen; a test adds pages, moves the finger or calls the row, and lets settle wait until a
 * page rests in the middle. Which page comes next depends on where the last gesture ended, so the
 * cases in a table build on each other. The row's pager dots are checked with it, and the two
 * gesture classes at the end are tested on stages of their own.
 */
#include "game/ui/gesture/HorizontalGestureLayer.h"
#include "game/ui/scroll/PagerNode.h"
#include "tests/support/Screen.h"

using namespace engine;
using namespace korvan;

namespace {

constexpr Point MIDDLE{ 400, 300 };

struct CyclicScrollTest : testing::Test {
    CyclicScrollTest()
    {
        row->setVisibleSize({ 600, 200 });
        row->setPosition(MIDDLE);
    }

    void addPages(int count, float width = 400)
    {
        for (int index = 0; index < count; ++index) {
            auto page = Layer::create();
            page->setContentSize({ width, 200 });
            row->addChildWithIndex(page, index);
        }
        // The row is set up after its pages are in, so settings such as the first index or being
        // cyclic are made before addPages is called.
        row->setUpNodes();
    }

    // In the row's own coordinates, where 300 is the middle of its 600 points.
    float xOf(int index) const { return row->getNodeByIndex(index)->getPositionX(); }

    // The page that the row comes to rest on, which must then be centred.
    int settle()
    {
        // A second is longer than one glide and the rest that follows it, so a row that still
        // moves afterwards is stuck.
        screen.wait(1);
        EXPECT_FALSE(row->isMoving());
        EXPECT_NEAR(xOf(row->getCurrentNodeIndex()), 300, 0.01);
        EXPECT_TRUE(row->getCurrentNode()->isVisible());
        return row->getCurrentNodeIndex();
    }

    support::Screen screen;
    Ref<CyclicHorizontalScroll> row = screen.add(CyclicHorizontalScroll::create());
};

}

TEST_F(CyclicScrollTest, TheLastPageStandsLeftOfTheFirst)
{
    addPages(3);
    EXPECT_EQ(xOf(0), 300);
    EXPECT_EQ(xOf(1), 700);
    // The row is closed to a ring: page 2 stands one width before page 0, at 300 - 400, and its
    // right quarter, 0..100, shows in the window.
    EXPECT_EQ(xOf(2), -100);
    EXPECT_TRUE(row->getNodeByIndex(2)->isVisible());
    EXPECT_TRUE(row->checkChildrenWidth());
    EXPECT_TRUE(row->checkChildrenIndex());
}

TEST_F(CyclicScrollTest, ArrowsGoRoundAndRoundInBothDirections)
{
    // One and two pages are the hard cases of a ring, as the same page is, or may be, the
    // neighbour on both sides. The width of 250.5 would let rounding errors add up over the turns.
    for (auto [count, width] : { std::pair{ 1, 600.f }, { 2, 600.f }, { 3, 400.f }, { 7, 250.5f } }) {
        row->removeAllChildren();
        addPages(count, width);
        // Two rounds forward end on page 0 again, and the loop below walks the same pages back.
        // With three pages that is 1, 2, 0, 1, 2, 0 and then 2, 1, 0, 2, 1, 0.
        for (int turn = 1; turn <= 2 * count; ++turn) {
            ASSERT_TRUE(row->goNextNode());
            ASSERT_EQ(settle(), turn % count) << count << " pages";
        }
        for (int turn = 2 * count - 1; turn >= 0; --turn) {
            ASSERT_TRUE(row->goPrevNode());
            ASSERT_EQ(settle(), turn % count) << count << " pages";
        }
    }
}

TEST_F(CyclicScrollTest, AGlideRestsAsLongAsItMovedAndRefusesAnotherMeanwhile)
{
    addPages(4, 300);
    std::vector<int> told;
    row->setOnFinishMoveToCallback([&](int index) { told.push_back(index); });
    row->goNextNode();
    screen.wait(0.25f);
    // The page has arrived after a quarter of a second, yet the row counts as moving for about as
    // long again and refuses the next turn until then.
    EXPECT_NEAR(xOf(1), 300, 0.01);
    EXPECT_FALSE(row->goNextNode());
    EXPECT_EQ(told, std::vector{ 1 });
    screen.wait(0.3f);
    EXPECT_FALSE(row->isMoving());
    // The callback has run a second time by the end of the rest, so its user must be ready to hear
    // of the same page twice.
    EXPECT_EQ(told, (std::vector{ 1, 1 }));
}

TEST_F(CyclicScrollTest, ASwipeTurnsAPageWhileASlowDragSnapsToTheNearest)
{
    addPages(3);
    // Each case starts from the page where the one before it ended. 80 points in 0.1 s are a
    // swipe, 59 are not. Slow drags go by distance: 150 is less than half of a 400-point page and
    // falls back, 250 is more and turns it. The last two swipes wrap, from 2 to 0 and back to 2.
    const struct {
        float distance, seconds;
        int page;
    } drags[] = { { -80, 0.1f, 1 }, { -59, 0.1f, 1 }, { -150, 0.5f, 1 }, { -250, 0.5f, 2 }, { -80, 0.1f, 0 },
        { 80, 0.1f, 2 } };
    for (auto [distance, seconds, page] : drags) {
        screen.drag(MIDDLE, MIDDLE + Point(distance, 0), seconds);
        EXPECT_EQ(settle(), page) << distance << " in " << seconds;
    }
}

TEST_F(CyclicScrollTest, ThreeQuickSwipesTurnThreePagesHoweverLongTheyAre)
{
    addPages(7);
    int page = 0;
    for (float distance : { -80.f, -180.f, -250.f, 250.f }) {
        // The swipes follow each other without a pause, so the later ones come during a glide.
        // Unlike goNextNode, a swipe is not refused then.
        for (int swipe = 0; swipe < 3; ++swipe)
            screen.drag(MIDDLE, MIDDLE + Point(distance, 0), 0.05f);
        page += distance < 0 ? 3 : -3;
        screen.wait(1); // for the long way
        // The pages reached are 3, 6, 9 % 7 = 2 and, going back, 6. The running number never falls
        // below 0, so the remainder is a valid index.
        EXPECT_EQ(settle(), page % 7) << distance;
    }
}

TEST_F(CyclicScrollTest, ASwipeAcrossNarrowPagesDoesNotSendThemRoundTheRow)
{
    addPages(3, 300);
    screen.drag({ 680, 300 }, { 180, 300 }, 0.1f);
    // Page 1 started at 600 and the finger has pulled it 500 to the left, to 100. That is 200 from
    // the middle, so the glide may bring it closer but must not take it farther away.
    EXPECT_NEAR(xOf(1), 300, 200); // where the finger has left it, or closer
    // After the pull page 2 stands at 400, nearer to the middle than page 1, but a swipe turns one
    // page however far it goes.
    EXPECT_EQ(settle(), 1);
}

TEST_F(CyclicScrollTest, ACancelledTouchIsNeitherSwipeNorTapAndTheRowStillSettles)
{
    addPages(3);
    std::string ends;
    // The callback asks isMoving to tell a tap from a drag, the way an owner of the row could.
    row->setOnTouchEnd([&](const Touch&) { ends += row->isMoving() ? "moved " : "tap "; });
    for (float distance : { -100.f, 0.f }) {
        screen.press(MIDDLE);
        screen.moveTo(MIDDLE + Point(distance, 0));
        screen.cancelTouch();
        EXPECT_EQ(settle(), 0);
    }
    for (float distance : { 0.f, 19.f, 20.f })
        screen.drag(MIDDLE, MIDDLE + Point(distance, 0));
    // The two cancelled touches are told as moved, even the one that never left its place, so they
    // can't be mistaken for taps. Of the other three, 19 points still make a tap and 20 no longer
    // do.
    EXPECT_EQ(ends, "moved moved tap tap moved ");
}

TEST_F(CyclicScrollTest, TheOwnerMayKeepATouchFromTheRow)
{
    addPages(3);
    // Returning true claims the touch for the owner. The drag of 250 points would otherwise have
    // turned the page.
    row->setOnTouchBegin([](const Touch&) { return true; });
    screen.drag(MIDDLE, MIDDLE - Point(250, 0));
    EXPECT_EQ(settle(), 0);
}

TEST_F(CyclicScrollTest, ItsArrowsTurnItAlsoFromBesideTheWindowButNotWhileTheyAreHidden)
{
    addPages(3);
    const auto addArrow = [&](float x) {
        const auto arrow = screen.add(Node::create());
        arrow->setContentSize({ 60, 60 });
        arrow->setPosition({ x, MIDDLE.y });
        return arrow;
    };
    const auto previous = addArrow(20);
    const auto next = addArrow(600);
    row->setArrows(previous, next);
    screen.tap(previous);
    EXPECT_EQ(settle(), 2);
    screen.tap(next);
    EXPECT_EQ(settle(), 0);
    previous->setVisible(false);
    screen.tap(previous);
    EXPECT_EQ(settle(), 0);
}

TEST_F(CyclicScrollTest, ARowThatIsNotCyclicStopsAtItsEndsAndIsNotDragged)
{
    row->setIsCyclic(false);
    addPages(2);
    // Without a ring the first page starts flush with the left edge, its middle at half of 400.
    // After a touch, settle expects it at 300.
    EXPECT_EQ(xOf(0), 200);
    screen.drag(MIDDLE, MIDDLE - Point(250, 0), 0.5f);
    EXPECT_EQ(settle(), 0);
    // At page 0 a swipe back changes nothing; one forward reaches page 1, and another stays there.
    for (auto [distance, page] : { std::pair{ 80, 0 }, { -80, 1 }, { -80, 1 } }) {
        screen.drag(MIDDLE, MIDDLE + Point(distance, 0));
        EXPECT_EQ(settle(), page);
    }
}

TEST_F(CyclicScrollTest, ARowWithoutPagesPutsUpWithEverything)
{
    screen.drag(MIDDLE, MIDDLE - Point(100, 0));
    EXPECT_FALSE(row->goNextNode() || row->goPrevNode() || row->goCurrentNode() || row->isMoving());
}

TEST_F(CyclicScrollTest, RepeatedPagesShareTheirDotsAlsoAfterTheSceneComesBack)
{
    row->setPagerCount(3);
    // With three dots for six pages, page 4 shares the dot of page 1, the middle one at 0, and
    // page 5 that of page 2, at 32.
    row->setFirstViewIndex(4);
    addPages(6);
    auto pager = PagerNode::create(screen.token());
    pager->setCyclicHorizontalScroll(row);
    screen.add(pager);
    auto litDots = [&] {
        std::vector<float> places;
        for (auto& dot : pager->getChildren()) {
            // Every dot is a pair of children, and the one at the even place is the lit one. `dot`
            // has to be a reference into the list for this subtraction to give its index.
            if (dot->isVisible() && (&dot - pager->getChildren().data()) % 2 == 0)
                places.push_back(dot->getPositionX());
        }
        return places;
    };
    EXPECT_EQ(litDots(), std::vector{ 0.f });

    // The pager leaves the stage and returns with its scene. It must still follow the row
    // afterwards, and must not have made its six children again.
    Director::getInstance().pushScene(Scene::create());
    screen.step();
    Director::getInstance().popScene();
    screen.step();
    row->goNextNode();
    screen.step();
    EXPECT_EQ(litDots(), std::vector{ 32.f });
    EXPECT_EQ(pager->getChildren().size(), 6);
}

TEST(Swipe, NeedsSixtyPointsInTimeInsideTheFrameAndInAnAllowedDirection)
{
    using enum SwipeGesture::Direction;
    support::Stage stage;
    auto area = stage.add(Node::create());
    area->setContentSize({ 600, 500 });
    auto recognizer = SwipeGestureRecognizer::create();
    area->addChild(recognizer);
    int recognized = 0;
    recognizer->setTarget([&](const SwipeGesture& swipe) { recognized = swipe.direction; });

    // The limits are 60 points along one axis and 18 frames; 59 by 59 fails although the diagonal
    // is longer. The horizontal way is judged first: 70 right and 80 up counts as RIGHT, which is
    // not allowed there, so nothing is recognized. The last case ends at x 610, outside the area's
    // 600.
    const struct {
        Point way;
        int frames, allowed, expected;
    } cases[] = {
        { { 60, 0 }, 18, RIGHT, RIGHT },
        { { 61, 0 }, 19, RIGHT, 0 },
        { { 59, 59 }, 5, RIGHT | UP, 0 },
        { { 70, 80 }, 5, UP, 0 },
        { { -70, -80 }, 5, LEFT | RIGHT, LEFT },
        { { 0, -60 }, 5, DOWN, DOWN },
        { { 210, 0 }, 5, RIGHT, 0 },
    };
    for (auto [way, frames, allowed, expected] : cases) {
        recognizer->setDirection(allowed);
        stage.press(MIDDLE);
        stage.moveTo(MIDDLE + way);
        // The press and the move stand for the other two frames.
        stage.step(frames - 2);
        stage.release();
        EXPECT_EQ(std::exchange(recognized, 0), expected) << way.x << ", " << way.y << " in " << frames;
    }
}

TEST(HorizontalGestureLayer, TurnsOnePageAtATimeAndNotAheadOfTheFirst)
{
    struct Book : HorizontalGestureLayer {
        void showFirstView(int page) override { currentPage = page; }
        void hide(int page, bool) override { story += fmt::format("hide{} ", page); }
        void show(int page, bool isForward) override
        {
            story += fmt::format("show{}{} ", page, isForward ? ">" : "<");
            currentPage = page;
            // With the new page set and `moving` cleared, the turn is over and the next swipe
            // starts afresh.
            moving = false;
        }
        void exitAnimation(std::function<void()>) override {}
        // Going back is allowed even on page 0, so it is the layer itself that has to stop there.
        // Forward ends at page 1.
        bool canMoveTo(bool previous) override { return previous || currentPage < 1; }

        std::string story;
    };

    support::Stage stage;
    auto book = create<Book>();
    stage.add(Layer::create())->addChild(book);
    book->showFirstView(0);
    for (float distance : { 100, -100, -100, 100 }) {
        for (int twice = 0; twice < 2; ++twice)
            stage.drag(MIDDLE, MIDDLE + Point(distance, 0), 0.05f);
        stage.wait(0.3f);
    }
    // Of eight swipes two turn a page. The others are refused at page 0 or at page 1.
    EXPECT_EQ(book->story, "hide0 show1> hide1 show0< ");
}
