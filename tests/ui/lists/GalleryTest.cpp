/*
 * Builds whole screens out of many node classes at once and checks that they load, scroll, draw
 * and go away again. Cards come from makeCard and get their tint and text from labelCard, which
 * serves both the pager's pages and the cells that CardGrid recycles. addGallery loads a layout,
 * fills its row and its grid, and puts the result on the fixture's screen, where the tests find
 * nodes by their tags. Two tests run once per display size and save pictures, some of them in the
 * middle of a motion; the third repeats opening and closing on one size.
 */
#include "engine/controls/EditBox.h"
#include "engine/graphics/nodes/GradientLayer.h"
#include "engine/text/Label.h"
#include "game/assets/AutoAsset.h"
#include "game/ui/ScreenLayoutUtil.h"
#include "game/ui/layout/LayoutLoader.h"
#include "game/ui/scroll/PagerNode.h"
#include "game/ui/scroll/VerticalScrollBar.h"
#include "game/ui/widgets/ProgressBarNode.h"
#include "game/ui/widgets/UIBackgroundNode.h"
#include "game/ui/widgets/UnitCountNode.h"
#include "tests/support/Screen.h"
#include "tests/ui/lists/NumberGrid.h"

using namespace engine;
using namespace korvan;

namespace {

// The gallery's tags.
enum { WINDOW = 1, FILL = 5, GRADIENT, INPUT, BAR = 9, BUTTON, PAGER, SCROLL };

constexpr Color TINTS[] = { { 255, 200, 200 }, { 190, 220, 255 }, { 200, 240, 200 }, { 255, 240, 180 },
    { 225, 205, 255 } };

Ref<Node> makeCard(Size size)
{
    auto* assets = autoasset::AutoAsset::getInstance();
    auto card = NineSliceSprite::create(assets->getAssetPath(nullptr, "common/image/common_white.png"));
    card->setPreferredSize(size);
    card->setAnchorPoint({});
    auto label = Label::createWithBitmapFont("", assets->getAssetPath(nullptr, "fonts/UI_Stroke.fnt"));
    label->setScale(0.7f);
    label->setPosition(size.center());
    card->addChild(label, 1, 1);
    return card;
}

// The label is found by the tag 1 that makeCard gave it, so a card passed in here must come from
// there. Everything that differs between two cards of a size is set here, which is what lets a
// reused card show a new number. The tints repeat after five: number 7 takes TINTS[2].
Ref<Node> labelCard(Ref<Node> card, int number)
{
    card->setColor(TINTS[number % std::size(TINTS)]);
    card->getChildByTag<Label>(1)->setString(LayoutLoader::getFormatedNumber(number));
    return card;
}

struct CardGrid : lists::NumberGrid {
    Ref<Node> getItem(Node* reused, int index) override
    {
        // A card of 108 points in a cell of 114 leaves a gap of 6 to the next one.
        return labelCard(reused ? Ref(reused) : makeCard({ 108, 108 }), items[index]);
    }
    float getItemWidth() override { return 114; }
    float getItemHeight() override { return 114; }
    // The count follows the view's width, so the view needs its size before the grid is shown in
    // it: 912 points give 8 columns.
    int getColumnCount() override { return static_cast<int>(scroll->getContentSize().width / 114); }
};

struct GalleryTest : testing::TestWithParam<Size> {
    Ref<Node> addBackdrop(HeaderType header, Resources::Background background)
    {
        auto backdrop = screen.add(UIBackgroundNode::create(screen.token(), header));
        backdrop->setType(background);
        return backdrop;
    }

    // The layout of every node class, with pages in its row and a grid in its scroll view.
    Ref<LayoutLoaderNode> addGallery()
    {
        auto root =
            LayoutLoader::getInstance()->loadFromJson(screen.token(), "samples/gallery.textures/gallery.json.txt");
        root->updateOffset();
        Node* window = root->child(WINDOW);
        childOf<ProgressBarNode>(window, BAR)->setValue(70);
        for (int index = 0; index < 5; ++index) {
            auto page = Node::create();
            page->setContentSize({ 300, 120 });
            page->addChild(labelCard(makeCard({ 288, 120 }), index));
            // The card is anchored at its lower left corner, so 6 points on either side centre its
            // 288 in the page's 300.
            page->getChildren().front()->setPositionX(6);
            childOf<CyclicHorizontalScroll>(childOf(window, PAGER), 1)->addChildWithIndex(page, index);
        }
        auto grid = create<CardGrid>();
        grid->setOffsetX(5);
        grid->showIn(childOf<FastScrollView>(childOf(window, SCROLL), 1), 18);
        return screen.add(root);
    }

    support::Screen screen{ GetParam() };
};

// A suite of its own, so that it can be instantiated for one display while GalleryTest runs on
// two.
struct LeftoverTest : GalleryTest {};

}

INSTANTIATE_TEST_SUITE_P(Displays, GalleryTest, testing::Values(support::NORMAL_DISPLAY, support::WIDE_DISPLAY),
    [](auto& display) { return display.index == 0 ? "Normal" : "Wide"; });
INSTANTIATE_TEST_SUITE_P(
    Displays, LeftoverTest, testing::Values(support::NORMAL_DISPLAY), [](auto&) { return "Normal"; });

TEST_P(GalleryTest, ALayoutOfEveryClassIsBuiltAndItsPagesCanBeSwiped)
{
    addBackdrop(HeaderType::Normal, Resources::Background::Bg0015);
    Node* window = addGallery()->child(WINDOW);
    EXPECT_TRUE(window->getChildByTag<ColorLayer>(FILL) && window->getChildByTag<GradientLayer>(GRADIENT)
        && window->getChildByTag<EditBox>(INPUT) && window->getChildByTag<Button>(BUTTON));
    EXPECT_EQ(screen.find<PagerNode>({ PAGER, 2 })->getPosition(), Point(245, -22));
    screen.step();
    screen.savePicture("layout-of-every-class");

    auto* row = screen.find<CyclicHorizontalScroll>({ PAGER, 1 });
    // The drag goes right and ends 5 points inside the row's right edge, so the finger stays on
    // the row throughout.
    Point rightEnd{ row->getViewRect().maxX() - 5, row->getViewRect().center().y };
    screen.drag(rightEnd - Point(100, 0), rightEnd, 0.1f);
    screen.step(3);
    // Going back from page 0 of five wraps to page 4, which is already current while the row still
    // glides.
    EXPECT_EQ(row->getCurrentNodeIndex(), 4);
    screen.savePicture("cyclic-pager-gliding");
}

TEST_P(GalleryTest, TenThousandItemsInTheMiddleOfAFling)
{
    addBackdrop(HeaderType::DeathParty, Resources::Background::Bg0260);
    auto view = screen.add(FastScrollView::create());
    view->setContentSize({ 912, 480 });
    ScreenLayoutUtil::setPositionToAnchorPoint(view, { 0.5, 0.25 });
    auto grid = create<CardGrid>();
    grid->showIn(view, 10'000);
    auto bar = screen.add(VerticalScrollBar::create(screen.token(), view));
    bar->setBarRect({ view->getViewRect().maxX() + 8, view->getViewRect().minY(), 20, 480 });
    bar->setScrollHeight(grid->getContentSize().height);
    auto stepper = screen.add(UnitCountNode::create(screen.token(), 2, 3));
    stepper->setPosition({ 0, 40 });

    // 10,000 items in 8 columns make 1,250 rows and 142,500 points, so this place is far from both
    // ends and the fling can't run into one.
    view->scrollToPoint({ 0, -90'000 }, false);
    screen.drag({ 500, 100 }, { 500, 400 }, 0.05f);
    screen.step(4);
    EXPECT_EQ(view->getScrollLayer()->getNumberOfRunningActions(), 1);
    // A window of 480 points touches at most 6 rows of 114, so 7 rows of 8 cells leave one row to
    // spare.
    EXPECT_LE(grid->getChildren().size(), 7 * 8);
    screen.savePicture("grid-in-a-fling");
}

TEST_P(LeftoverTest, AThousandOpensAndClosesUnderAFingerLeaveNothingBehind)
{
    screen.expectNothingLeftBehind(1000, [&] {
        auto gallery = addGallery();
        screen.find<CyclicHorizontalScroll>({ PAGER, 1 })->goNextNode();
        screen.press(screen.centerOf(*screen.find({ SCROLL, 1 })) + Point(50, 50));
        // The exchange empties `gallery` first, so the test's last reference ends with this
        // statement, while the row still glides and the finger is still down. The release that
        // follows then meets a screen without the gallery.
        std::exchange(gallery, nullptr)->removeFromParent();
        screen.release();
    });
}
