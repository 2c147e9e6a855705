/*
 * Checks the recycling grids: which cells exist for a scroll position, where they lie, and which
 * touches they report. GridTest puts a NumberGrid into a vertical view; its items count up from 0,
 * so a cell's tag tells both its item and its expected place. StripTest does the same for
 * horizontal lists, whose items are the widths of their cells. Tests scroll or replace the items,
 * let the stage run a frame, and then look at the cells or at the text that the touch callbacks
 * have collected.
 */
#include "game/ui/grid/HorizontalGridViewLayer.h"
#include "tests/ui/lists/NumberGrid.h"

#include <sanitizer/allocator_interface.h>

using namespace engine;
using namespace korvan;
using namespace lists;

namespace {

using Numbers = std::vector<int>;

struct GridTest : testing::Test {
    GridTest()
    {
        grid->setOnTouchCallback([this](Node* cell, Point, int item) { report("tap", cell, item); });
        grid->setOnLongTouchCallback([this](Node* cell, Point, int item) { report("long", cell, item); });
    }

    void report(const std::string& kind, Node* cell, int item)
    {
        // NumberGrid tags a cell with its item, so a node that was recycled for another item
        // without being refilled would show up here.
        EXPECT_EQ(cell->getTag(), item);
        reports += kind + std::to_string(item) + " ";
    }

    void show(int count)
    {
        grid->showIn(view, count);
        stage.step();
    }

    // The item whose visible cell lies under a place of the window, or -1.
    int itemAt(Point place) const
    {
        // Spare nodes remain children of the grid while hidden, so visibility has to be tested
        // along with the box. The gaps of 10 points between the squares belong to no cell.
        for (auto& cell : grid->getChildren()) {
            if (cell->isVisible() && cell->getWorldBoundingBox().contains(place))
                return cell->getTag();
        }
        return -1;
    }

    // The window starts at x 100 and its top is y 500, so with cells 100 apart this place is in
    // column 1 of row 1: item 6 + 1.
    static constexpr Point CELL_7{ 250, 350 };

    support::Stage stage;
    Ref<FastScrollView> view = addView<FastScrollView>(stage);
    Ref<NumberGrid> grid = create<NumberGrid>();
    std::string reports;
};

// The hook below is a plain function pointer and can't capture, hence a variable at namespace
// scope. Being thread-local, it leaves out what other threads allocate. Without the address
// sanitizer nothing uses it.
[[maybe_unused]] thread_local int allocations = 0;

}

TEST_F(GridTest, EveryFrameOfAFlingThroughTenThousandItemsIsFilledFromAFewNodes)
{
    show(10'000);
    view->scrollToPoint({ 0, -80'000 }, false);
    stage.drag({ 400, 110 }, { 400, 490 }, 0.05f);
    for (int frame = 0; frame < 50; ++frame) {
        // 10,000 items in rows of six fill 1,667 rows, or 166,700 points. Column 3 is probed
        // because it is the last one that the final row fills: 1666 * 6 + 3 = 9999.
        for (int row = 0; row < 1667; ++row) {
            // The middle of a square: 300 + 45 across, and 100 - 45 = 55 below the top of its row.
            Point place = grid->convertToWorldSpace({ 345, 166'700 - 100 * row - 55 });
            // Half a square is added at both edges of the window, so that a cell of which just a
            // sliver shows must be filled too.
            if (place.y > 100 - 45 && place.y < 500 + 45)
                ASSERT_EQ(itemAt(place), row * 6 + 3) << "frame " << frame;
        }
        stage.step();
    }
    // The drag itself moves the list by 380, to -79,620. Getting past -79,000 takes a fling,
    // without which the loop would have looked at a resting list.
    EXPECT_GT(view->getScrollLayer()->getPositionY(), -79'000);
    // The window of 400 points touches at most 5 rows; one more row is allowed for.
    EXPECT_LE(grid->getChildren().size(), 6 * 6);
}

#if __has_feature(address_sanitizer) // which does the counting
TEST_F(GridTest, AGlideAllocatesNothingOnceTheCellsExist)
{
    show(10'000);
    view->scrollToPoint({}, true, 10);
    // The first two seconds of the glide are for making the cells; the hook goes in after them, so
    // those allocations don't count.
    stage.wait(2);
    __sanitizer_install_malloc_and_free_hooks([](const volatile void*, size_t) { ++allocations; }, [](auto*) {});
    int fillsBefore = grid->fills;
    stage.wait(2);
    EXPECT_EQ(allocations, 0);
    // Without this, a glide that had stalled would pass for one that allocates nothing.
    EXPECT_GT(grid->fills, fillsBefore + 1000);

    // Building the new vector has to allocate, which proves that the zero above was a real count.
    grid->setData(countTo(5));
    EXPECT_GT(allocations, 0) << "The hook doesn't count";
}
#endif

TEST_F(GridTest, AShortListStartsAtTheTopAfterItsMarginsAndEmptyCells)
{
    grid->setOffsetIndex(1);
    grid->setOffsetTop(20);
    grid->setOffsetX(5);
    show(12);
    // One empty cell and 12 items take 3 rows, and 300 + 20 is less than the window's height, so
    // the grid grows to 400 to keep its first row at the top.
    EXPECT_EQ(grid->getContentSize(), Size(600, 400));
    EXPECT_EQ(grid->getCells().size(), 12);
    // Item 0 stands in column 1, at 5 + 100, and its lower edge is 400 - 20 - 100 = 280. Item 11
    // is the thirteenth cell, the first of row 2: x is 5 and y is 400 - 20 - 300 = 80.
    EXPECT_EQ(grid->getCell(0)->getPosition(), Point(105, 280));
    EXPECT_EQ(grid->getCell(11)->getPosition(), Point(5, 80));
}

TEST_F(GridTest, AnExtraNodeStaysInTheFirstCellAheadOfTheItems)
{
    auto extra = ColorLayer::create({ 255, 0, 0, 255 }, { 90, 90 });
    show(100);
    grid->setExtraFirstNode(extra);
    for (int count : { 100, 5 }) {
        grid->setData(countTo(count));
        view->setScrollSize(grid->getContentSize());
        view->scrollToTop();
        stage.step();
        // The extra node takes column 0, which moves item 0 to column 1.
        EXPECT_EQ(itemAt({ 250, 450 }), 0);
        EXPECT_TRUE(grid->isOnExtraFirstNode({ 105, 450 }));
        EXPECT_FALSE(grid->isOnExtraFirstNode({ 205, 450 }));
    }
    // The node now reaches from 450 to 540, so y 505 lies on it but above the window's top edge at
    // 500.
    view->getScrollLayer()->setPosition(view->getScrollLayer()->getPosition() + Point(0, 50));
    EXPECT_FALSE(grid->isOnExtraFirstNode({ 105, 505 })) << "outside the window";

    grid->setExtraFirstNode(nullptr);
    EXPECT_FALSE(extra->getParent());
    EXPECT_EQ(grid->getOffsetIndex(), 0);
}

TEST_F(GridTest, NewItemsRefillTheSameNodesAndNoItemsNeedNone)
{
    show(0);
    EXPECT_TRUE(grid->getChildren().empty());

    // The nodes made for the longest list stay for the shorter ones: two items leave one of the
    // three hidden, and an empty list hides all three.
    for (const Numbers& items : { Numbers{ 4, 5, 6 }, Numbers{ 9, 8 }, Numbers{} }) {
        grid->setData(items);
        stage.step();
        EXPECT_EQ(itemAt({ 150, 450 }), items.empty() ? -1 : items[0]);
        EXPECT_EQ(grid->getCells().size(), items.size());
        EXPECT_EQ(grid->getChildren().size(), 3);
    }
}

TEST_F(GridTest, TouchesAreReportedForTheCellThatTheFingerStayedOn)
{
    show(100);
    // With scrolling off, a moving finger doesn't carry the cells along, so each case starts from
    // the same layout. The one that hides the view has to stay last, since nothing shows it again.
    view->setEnableScroll(false);
    const struct {
        const char* name;
        Point place;
        std::function<void()> whileDown;
        const char* expected;
    } cases[] = {
        { "a tap", CELL_7, [] {}, "tap7 " },
        { "in the window's corner", { 105, 105 }, [] {}, "tap18 " },
        { "between cells", { 195, 350 }, [] {}, "" },
        { "just moved", CELL_7, [&] { stage.moveTo(CELL_7 + Point(19.9, 0)); }, "tap7 " },
        { "dragged", CELL_7, [&] { stage.moveTo(CELL_7 + Point(20, 0)), stage.wait(1); }, "" },
        { "held", CELL_7, [&] { stage.wait(0.5f); }, "long7 tap7 " },
        { "cancelled", CELL_7, [&] { stage.cancelTouch(), stage.wait(1); }, "" },
        { "items replaced", CELL_7, [&] { grid->setData(countTo(50)), stage.wait(1); }, "" },
        { "hidden", CELL_7, [&] { view->setVisible(false), stage.wait(1); }, "" },
    };
    for (auto& [name, place, whileDown, expected] : cases) {
        stage.press(place);
        whileDown();
        stage.release();
        // The second of waiting gives a late long touch the chance to turn up in the report it
        // would spoil.
        stage.wait(1);
        EXPECT_EQ(std::exchange(reports, ""), expected) << name;
    }
}

TEST_F(GridTest, ThePartOfACellOutsideTheWindowTakesNoTap)
{
    show(100);
    view->scrollToPoint(view->getScrollLayer()->getPosition() + Point(0, 50), false);
    stage.step();
    // Cell 0 has moved up to 450..540. The assertion makes sure that there is a visible cell under
    // the finger, so that the silence below is due to the window's edge at 500.
    ASSERT_EQ(itemAt({ 150, 520 }), 0);
    stage.tap({ 150, 520 });
    EXPECT_EQ(reports, "");
}

TEST_F(GridTest, ATapMayThrowTheWholeListAway)
{
    show(100);
    int nodes = Node::getLiveCount();
    // This replaces the fixture's callback and drops both of its references while the grid is
    // still in the middle of reporting the tap.
    grid->setOnTouchCallback([this](Node*, Point, int) {
        view->removeFromParent();
        view = nullptr;
        grid = nullptr;
    });
    stage.tap(CELL_7);
    // The window showed 4 rows of 6 cells, so more than 24 nodes must be gone: the cells along
    // with what held them.
    EXPECT_LT(Node::getLiveCount(), nodes - 24);
}

namespace {

// Each item is the width of its cell.
struct Strip : HorizontalListViewLayer<float> {
    Ref<Node> getItem(Node* reused, int index) override
    {
        Ref<Node> cell = reused ? Ref(reused) : Node::create();
        cell->setContentSize({ items[index], 100 });
        return cell;
    }
    // No common width here; the tests below expect each cell to take the width of its own node.
    float getItemWidth() override { return 0; }
};

struct TwoRowStrip : Strip {
    float getItemWidth() override { return 200; }
    float getItemHeight() override { return 150; }
    // In a horizontal list this counts the cells stacked in one column, here two of 150 points.
    int getColumnCount() override { return 2; }
    int getPreloadNodeCount() override { return 1; }
};

struct StripTest : testing::Test {
    template <class Kind = Strip>
    Ref<Kind> addStrip()
    {
        auto strip = create<Kind>();
        strip->setScroll(view);
        view->getScrollLayer()->addChild(strip);
        return strip;
    }

    Numbers shownAt(const Strip& strip, float x)
    {
        view->scrollToPoint({ -x, 0 }, false);
        stage.step();
        Numbers shown;
        // The order of the cells is not part of what is tested, so the numbers are sorted before
        // they are compared.
        for (auto& cell : strip.getCells())
            shown.push_back(cell.index);
        std::ranges::sort(shown);
        return shown;
    }

    support::Stage stage;
    Ref<FastHorizontalScrollView> view = addView<FastHorizontalScrollView>(stage);
};

}

TEST_F(StripTest, ItemsAreMeasuredInWholePointsAndLaidOutFromTheRight)
{
    auto strip = addStrip();
    strip->setOffsetLeft(10);
    strip->setOffsetRight(30);
    strip->setCentering(true);
    float tapped = 0;
    strip->setOnTouchCallback([&](Node*, float item) { tapped = item; });
    // Setting the same items three times must reuse the three nodes, not add to them.
    for (int round = 0; round < 3; ++round) {
        strip->setData({ 120.6f, 80.2f, 99.9f });
        strip->prepare();
        stage.step();
    }
    EXPECT_EQ(strip->getChildren().size(), 3);
    // Widths lose their fractions one by one: 120 + 80 + 99 = 299. The end of the range may lie
    // beyond the last item. With the margins of 10 and 30 the scroll size becomes 339.
    EXPECT_EQ(strip->getTotalItemNodeWidth(0, 9), 299);
    EXPECT_EQ(view->getScrollSize(), Size(339, 400));
    // Item 0 ends 30 points before the window's right edge: 600 - 30 - 120 = 450. Items 1 and 2
    // follow to its left, at 370 and 271. Centring acts on the height: (400 - 100) / 2 = 150.
    EXPECT_EQ(strip->getCell(0)->getPosition(), Point(450, 150));
    EXPECT_EQ(strip->getCell(2)->getPosition(), Point(271, 150));

    stage.tap(strip->getCell(1));
    EXPECT_EQ(tapped, 80.2f);
}

TEST_F(StripTest, TheCellsAreThoseInTheWindowHoweverUnequalTheirWidths)
{
    auto strip = addStrip();
    strip->setData({ 900, 200, 200, 200, 200, 200 });
    // From the right, item 0 covers 1000..1900, and items 1 to 5 take 200 points each down to 0. A
    // window over 0..600 thus shows 3, 4 and 5; item 2 begins right at its edge and is left out.
    // Over 410..1010 it catches the first 10 points of item 0.
    EXPECT_EQ(shownAt(*strip, 0), (Numbers{ 3, 4, 5 }));
    EXPECT_EQ(shownAt(*strip, 200), (Numbers{ 2, 3, 4 }));
    EXPECT_EQ(shownAt(*strip, 410), (Numbers{ 0, 1, 2, 3 }));
    EXPECT_EQ(shownAt(*strip, 1300), (Numbers{ 0 }));
    strip->setData({});
    EXPECT_EQ(shownAt(*strip, 0), Numbers{});
}

TEST_F(StripTest, AGridOfTwoRowsStacksItsCellsAndKeepsAColumnInReserve)
{
    auto strip = addStrip<TwoRowStrip>();
    strip->setData(std::vector<float>(19, 200));
    strip->prepare();
    EXPECT_EQ(strip->getChildren().size(), 6);
    // 19 items make 10 columns, and the leftmost one holds item 18 alone. Items 14 to 18 fill the
    // window's three columns; 12 and 13 are the column in reserve, starting at x 600. Even items
    // lie at the bottom, odd ones above them at 150.
    EXPECT_EQ(shownAt(*strip, 0), (Numbers{ 12, 13, 14, 15, 16, 17, 18 }));
    EXPECT_EQ(strip->getCell(18)->getPosition(), Point(0, 0));
    EXPECT_EQ(strip->getCell(17)->getPosition(), Point(200, 150));
}
