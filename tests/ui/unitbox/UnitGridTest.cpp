/*
 * Drives the player's unit list by taps, holds and scrolling, and compares what it reports and
 * shows. Presses, presses on gray cells and opened details go through report() into one string,
 * which tap() empties first and then returns. A test that changes the box with own() calls open()
 * afterwards, since a grid is handed its units when it is created. While the list is unscrolled,
 * unfiltered and in its first order, cell 3 holds unit 4.
 */
#include "game/Openers.h"
#include "game/app/SceneBase.h"
#include "game/master/owned/Unit2.h"
#include "game/ui/thumbnails/UnitNode.h"
#include "game/ui/unitbox/UnitBoxControlLayer.h"
#include "game/userdata/UserData.h"
#include "game/userdata/settings/UserSettings.h"
#include "tests/ui/unitbox/ListScreen.h"

using namespace engine;
using namespace korvan;

namespace {

// Unit "1" leads a deck and "2" is a favourite. The list opens by acquisition, so in the order of the ids.
struct UnitGrid : testing::Test {
    UnitGrid()
    {
        UserSettings::setDefaultSortType(UnitBoxSortType::ACQUIRE);
        screen.step(); // the settings take it over after the frame
        screen.own(40);
        open();
    }

    // Puts a new grid on the same scroll view. The old one leaves first, or both would lie in the
    // view, and the callbacks are set again because they belong to a single grid.
    void open()
    {
        if (grid)
            grid->removeFromParent();
        grid = UnitBoxControlLayer::create(screen.token(), screen.view, UserData::getInstance()->getUnitBox());
        grid->setOnUnitPressed([this](const auto& unit, bool chosen) { report(chosen ? "+" : "-", unit); });
        grid->setOnGrayUnitPressed([this](const auto& unit) { report("gray", unit); });
        screen.step(2);
    }

    void report(const std::string& event, const std::shared_ptr<Unit2>& unit)
    {
        reports += event + unit->getID() + " ";
    }

    // The result holds just the events of these taps, such as "+5 +6 ". Holds and drags do not
    // pass through here, so they add to whatever the string already has.
    std::string tap(std::initializer_list<int> cells)
    {
        reports.clear();
        for (int cell : cells)
            screen.tap(screen.placeOf(cell));
        return reports;
    }

    std::string getShown() const
    {
        std::string ids;
        for (const auto& unit : grid->getItems())
            ids += unit->getID() + " ";
        return ids;
    }

    std::string getChecked()
    {
        std::string ids;
        for (const auto& unit : grid->getCheckedUnits())
            ids += unit->getID() + " ";
        return ids;
    }

    ListScreen screen;
    Ref<UnitBoxControlLayer> grid;
    std::string reports;
};

}

TEST_F(UnitGrid, TicksInTheOrderOfTheTapsUpToItsLimit)
{
    EXPECT_EQ(tap({ 4, 5 }), "+5 +6 ") << "nothing can be ticked yet";
    EXPECT_EQ(grid->getCheckCount(), 0);

    grid->setCheckable(true);
    grid->setGrayoutWithParty(true);
    grid->setGrayoutWithFavorite(true);
    grid->setMaxCheckable(3);
    EXPECT_EQ(tap({ 0, 1 }), "gray1 gray2 ");
    // 7, 4 and 5 fill the limit of three, which turns 6 gray. Unticking 7 below frees a place, and
    // 6 can then be ticked.
    EXPECT_EQ(tap({ 6, 3, 4, 5 }), "+7 +4 +5 gray6 ");
    screen.step();
    screen.savePicture("unit-grid-ticks");
    EXPECT_EQ(tap({ 6, 5 }), "-7 +6 ");
    EXPECT_EQ(getChecked(), "4 5 6 ");

    grid->filterBy({ UnitBoxFilterType::FAVORITE });
    EXPECT_EQ(getShown(), "2 ");
    EXPECT_EQ(getChecked(), "4 5 6 ") << "a hidden unit keeps its tick";
    // Clearing also puts the limit back, here from 3 to 10.
    grid->clearCheck();
    EXPECT_EQ(grid->getMaxCheckable(), 10);
    EXPECT_EQ(getChecked(), "");
}

TEST_F(UnitGrid, WithAVeilOfItsOwnKeepsToTheLimitToo)
{
    // Without the veil a cell past the limit still takes presses, so the limit has to hold in the
    // tap itself: the third press is reported as not chosen, "-6", and the count stays at 2.
    struct WithoutVeil : UnitBoxControlLayer {
        bool shouldShowGrayout(int, const Unit&) override { return false; }
    };
    grid->removeFromParent();
    grid = create<WithoutVeil>(screen.token(), screen.view, UserData::getInstance()->getUnitBox());
    grid->setOnUnitPressed([this](const auto& unit, bool chosen) { report(chosen ? "+" : "-", unit); });
    grid->setCheckable(true);
    grid->setMaxCheckable(2);
    screen.step(2);
    EXPECT_EQ(tap({ 3, 4, 5 }), "+4 +5 -6 ");
    EXPECT_EQ(grid->getCheckCount(), 2);
}

TEST_F(UnitGrid, AUnitThatHasLeftTheBoxLosesItsTick)
{
    grid->setCheckable(true);
    grid->setShouldUpdateOnEnter(true);
    tap({ 4, 5 });
    screen.device.receive(R"({ "unit_box": [{ "operation": "delete", "data": { "a": "5" } }] })");
    auto scene = runningScene();
    // Covering the scene and going back makes the grid enter again, which is when it drops the
    // tick of the deleted unit.
    Director::getInstance().pushScene(SceneBase::create());
    screen.step(2);
    Director::getInstance().popScene();
    screen.step(2);
    ASSERT_EQ(runningScene(), scene);
    EXPECT_EQ(getChecked(), "6 ");
    EXPECT_EQ(grid->getCheckCount(), 1);
}

TEST_F(UnitGrid, AHeldUnitShowsItsDetailsAndADraggedOneNothing)
{
    openers::showUnitStatus = [this](const auto& unit) { report("details", unit); };
    screen.hold(screen.placeOf(3), 0.6f);
    EXPECT_EQ(reports, "details4 ") << "lifting the finger is no tap";

    reports.clear();
    grid->setOnUnitLongPressed([](const auto&) { return true; });
    screen.hold(screen.placeOf(3), 0.6f);
    screen.drag(screen.placeOf(3), screen.placeOf(3) + Point(0, 20));
    grid->setTouchEnabledForWhile(false);
    tap({ 3 });
    EXPECT_EQ(reports, "");
}

TEST_F(UnitGrid, KeepsItsPlaceUntilTheHomeIsSeen)
{
    // Names the unit that now lies where the first cell is in an unscrolled list.
    auto getPlace = [this] { return grid->findUnitByIndex(grid->getTouchedIndex(screen.placeOf(0)))->getID(); };
    // Rows are 125 apart, so moving the layer up by 250 passes two rows of six, and unit 13 takes
    // the place of unit 1.
    screen.view->scrollToPoint(screen.view->getScrollLayer()->getPosition() + Point(0, 250), false);
    screen.step(2);
    EXPECT_EQ(getPlace(), "13");
    screen.own(30);
    open();
    EXPECT_EQ(getPlace(), "13") << "a new list, of another length";
    // Twelve units make two rows, about 250 high in a view of 482, so there is nothing left to
    // scroll.
    screen.own(12);
    open();
    EXPECT_EQ(getPlace(), "1") << "never past its end";

    screen.own(40);
    grid->removeFromParent();
    // The place is shared between grids and not held by one of them, hence a static call to forget
    // it.
    UnitBoxControlLayer::resetPrevScrollPos();
    open();
    EXPECT_EQ(getPlace(), "1");
}

TEST_F(UnitGrid, ShowsWhatItIsSortedByAndKeepsFilterAndOrderApart)
{
    grid->filterBy({ UnitBoxFilterType::ELEMENT_WATER });
    grid->sortBy(UnitBoxSortType::HEAL, true);
    screen.wait(0.8f);
    screen.savePicture("unit-grid-sorted");
    // Kept for later: taking the filter off and setting it again must give the same units in the
    // same order, without another call to sortBy().
    const std::string water = getShown();
    EXPECT_LT(grid->getItemCount(), 40);
    auto* cell = static_cast<UnitNode*>(grid->getCell(0));
    EXPECT_EQ(cell->getStatusLabel()->getString(), std::to_string(cell->getUnit()->getHeal()));

    grid->filterBy({});
    EXPECT_EQ(grid->getItemCount(), 40);
    EXPECT_EQ(grid->getSortType(), UnitBoxSortType::HEAL);
    grid->filterBy({ UnitBoxFilterType::ELEMENT_WATER });
    EXPECT_EQ(getShown(), water);
    grid->controlBy({}, UnitBoxSortType::ACQUIRE, false); // as a lesson does
    // The scroll view has to follow the height of the longer list, or its last rows would be out
    // of reach.
    EXPECT_EQ(screen.view->getScrollSize().height, grid->getContentSize().height);
}

TEST_F(UnitGrid, OfNothingIsStillAGrid)
{
    screen.own(0);
    open();
    EXPECT_EQ(tap({ 0 }), "");
    EXPECT_TRUE(screen.shows("Hold a unit"));
}

TEST_F(UnitGrid, SaysThatItsFilterHidesEverybody)
{
    screen.own(1);
    open();
    // own() makes unit 2 the one favourite, so a box with just unit 1 has nothing to pass.
    grid->filterBy({ UnitBoxFilterType::FAVORITE });
    EXPECT_TRUE(screen.shows("The filter hides all"));
    grid->filterBy({});
    EXPECT_FALSE(screen.shows("The filter hides all"));
}

TEST_F(UnitGrid, PutsALessonsUnitsBehindThePlayers)
{
    grid->filterBy({ UnitBoxFilterType::FAVORITE });
    grid->addTutorialUnits({ std::make_shared<Unit2>("26", 1, 1, 0), std::make_shared<Unit2>("27", 1, 1, 0) });
    // The filter had left one unit, yet 42 are counted: adding drops the filter, and the 2 new
    // units follow the 40. They get ids of their own, and the last, at index 41, is "dummy141".
    EXPECT_EQ(grid->getItemCount(), 42);
    EXPECT_EQ(grid->findUnitByIndex(41)->getID(), "dummy141");
    EXPECT_TRUE(grid->findUnitByUnitId("dummy140"));
}
