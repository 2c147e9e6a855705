/*
 * Drives a scene with a unit tab and a material tab through simulated touches and checks which tab
 * answers, which list scrolls, where the count badges appear and what the dialogs write into the
 * labels. BoxScene supplies the nodes that its base class works on and records each tab switch,
 * and the fixture opens it on a simulated display before a test starts. Touches go in through the
 * screen; results are read back from the nodes, the recorded switches and the sounds heard.
 */
#include "engine/graphics/nodes/Sprite.h"
#include "game/screens/growth/evolving/SortableSceneBase.h"
#include "game/ui/unitbox/ControlableSceneBase.h"
#include "game/ui/unitbox/MaterialBoxControlable.h"
#include "game/ui/unitbox/UnitBoxControlable.h"
#include "game/ui/unitbox/UnitBoxSortable.h"
#include "tests/support/Ears.h"
#include "tests/support/Screen.h"
#include "tests/ui/lists/NumberGrid.h"

using namespace engine;
using namespace korvan;

namespace {

constexpr Point UNIT_TAB{ 100, 600 };
constexpr Point MATERIAL_TAB{ 300, 600 };
constexpr int FIRE_IS_OFF = 10; // a button of the dialog that filters material

// The two lists lie in the same place.
struct BoxScene : ControlableSceneBase {
    bool init(const AssetToken& assets)
    {
        ControlableSceneBase::init(assets);
        fill(unitSide, UNIT_TAB);
        fill(materialSide, MATERIAL_TAB);
        unitSortLabel = put(Label::create());
        tabSwitchedCallback = [this](Tab tab) { switches.push_back(tab); };
        // The callback is already set here, so switches starts with Units before any touch, which
        // the first test counts on.
        onSwitchTab(Tab::Units, false);
        return true;
    }

    // Hands back a plain pointer for the scene's fields; the node lives on because the scene holds
    // it as a child once the Ref passed in is gone.
    template <class T>
    T* put(Ref<T> node)
    {
        addChild(node);
        return node;
    }

    void fill(Side& side, Point tabPlace)
    {
        // Both looks of a tab share one place and each has its own badges 1 to 10, so a test can
        // tell which look shows a number.
        for (TabLook* look : { &side.activeTab, &side.negativeTab }) {
            look->sprite = put(Sprite::createWithRect({ 0, 0, 180, 60 }));
            look->sprite->setPosition(tabPlace);
            for (int number = 1; number <= 10; ++number)
                look->badges[number] = put(Node::create());
        }
        side.filterLabel = put(Label::create());
        side.scrollView = put(FastScrollView::create());
        side.scrollView->setContentSize({ 600, 400 });
        side.scrollView->setPosition({ 400, 300 });
        side.scrollView->setScrollSize({ 600, 2000 });
    }

    using ControlableSceneBase::materialBoxControlable;
    using ControlableSceneBase::materialSide;
    using ControlableSceneBase::unitBoxControlable;
    using ControlableSceneBase::unitSide;
    using ControlableSceneBase::unitSortLabel;
    std::vector<Tab> switches;
};

struct UnitBoxSceneTest : testing::Test {
    // Stands before scene, whose initializer needs it, and so also outlives it.
    support::Screen screen;
    Ref<BoxScene> scene = screen.open(create<BoxScene>(screen.token()));
};

}

TEST_F(UnitBoxSceneTest, OnlyATouchOnTheOtherTabSwitchesAndThenOnlyItsListScrolls)
{
    using enum BoxScene::Tab;
    screen.tap(UNIT_TAB);
    screen.tap({ 900, 600 });
    EXPECT_EQ(support::Ears::hear(), "");
    screen.press(MATERIAL_TAB);
    EXPECT_EQ(support::Ears::hear(), "decide01");
    screen.release();

    // The drag runs over both lists, as they lie in the same place, so the chosen tab alone
    // decides which of them moves.
    screen.drag({ 400, 400 }, { 400, 300 });
    EXPECT_LT(scene->materialSide.scrollView->getScrollLayer()->getPositionY(), -99);
    EXPECT_EQ(scene->unitSide.scrollView->getScrollLayer()->getPositionY(), 0);
    EXPECT_FALSE(scene->unitSortLabel->isVisible() || scene->getActiveUnitTabSprite()->isVisible());
    EXPECT_TRUE(scene->getNegativeUnitTabSprite()->isVisible());

    screen.tap(UNIT_TAB);
    EXPECT_EQ(scene->switches, (std::vector{ Units, Materials, Units }));
}

TEST_F(UnitBoxSceneTest, ABadgeShowsUpToTenOnTheLookThatItsTabHas)
{
    auto shownOn = [](const auto& look) {
        std::string numbers;
        for (auto [number, badge] : look.badges)
            numbers += badge->isVisible() ? std::to_string(number) : "";
        return numbers;
    };
    // Units is the active tab from init on, so the 3 belongs on the materials' negative look
    // throughout.
    scene->materialSide.selectedCount = 3;
    for (auto [count, shown] : { std::pair{ 10, "10" }, { 11, "" }, { 0, "" } }) {
        scene->unitSide.selectedCount = count;
        scene->updateBadgeVisible();
        EXPECT_EQ(shownOn(scene->unitSide.activeTab), shown);
        EXPECT_EQ(shownOn(scene->unitSide.negativeTab) + shownOn(scene->materialSide.activeTab), "");
        EXPECT_EQ(shownOn(scene->materialSide.negativeTab), "3");
    }
}

TEST_F(UnitBoxSceneTest, TheDialogsChoicesReachTheLabels)
{
    struct List : UnitBoxControlable, MaterialBoxControlable, UnitBoxSortable {
        void showChoice() override {}
        void sortBy(UnitBoxSortType, bool) override {}
    } list;
    scene->unitBoxControlable = &list;
    scene->onControlPressed();
    screen.wait(0.5f);
    ASSERT_TRUE(screen.tapText("Skill"));
    screen.wait(0.5f);
    EXPECT_EQ(scene->unitSortLabel->getString(), "Order: Skill");
    // A sort type of 12 has to leave the last text standing rather than blank it.
    scene->updateSortLabel(UnitBoxSortType(12));
    EXPECT_EQ(scene->unitSortLabel->getString(), "Order: Skill");

    scene->materialBoxControlable = &list;
    scene->onMaterialControlPressed();
    screen.wait(0.5f);
    ASSERT_TRUE(screen.tap(screen.find({ FIRE_IS_OFF })));
    EXPECT_EQ(scene->materialSide.filterLabel->getString(), "Filter on");
    screen.back();

    struct SortScene : SortableSceneBase {
        using SortableSceneBase::sortLabel;
        using SortableSceneBase::unitBoxSortable;
    };
    auto label = Label::create();
    auto sortScene = screen.open(create<SortScene>(screen.token()));
    sortScene->sortLabel = label;
    sortScene->unitBoxSortable = &list;
    sortScene->onSortPressed();
    screen.wait(0.5f);
    ASSERT_TRUE(screen.tapText("HP"));
    EXPECT_EQ(label->getString(), "HP");
}
