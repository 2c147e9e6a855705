/*
 * Drives a grid of material stacks by taps and reads back how many pieces of which kind are
 * chosen. The fixture fills the material box, builds the grid on the scroll view of ListScreen and
 * lets its stacks be chosen. The tests tap cells by number, look for the open plus and minus, and
 * compare the text from getChosen(). A first tap on a stack takes a piece, further pieces go
 * through the two buttons.
 */
#include "game/Openers.h"
#include "game/master/owned/Unit2.h"
#include "game/ui/thumbnails/UnitNode.h"
#include "game/ui/unitbox/MaterialBoxControlLayer.h"
#include "game/ui/widgets/UnitCountNode.h"
#include "game/userdata/UserData.h"
#include "tests/ui/unitbox/ListScreen.h"

using namespace engine;
using namespace korvan;

namespace {

// Stacks in the order of the cells: 12 of kind 34, 1 of 35, 3 of 36, and a favourite of 8 of 37.
struct MaterialGrid : testing::Test {
    // The box is filled before the grid is made, since create() is handed its stacks.
    MaterialGrid()
    {
        screen.device.update("material_box", R"([
            { "unit_master_id": "34", "quantity": 12 }, { "unit_master_id": "35", "quantity": 1 },
            { "unit_master_id": "36", "quantity": 3 }, { "unit_master_id": "37", "quantity": 8, "favorite": true }])");
        grid =
            MaterialBoxControlLayer::create(screen.token(), screen.view, UserData::getInstance()->getMaterialBox(true));
        grid->setCheckable(true);
        grid->setGrayoutWithFavorite(true);
        screen.step(2);
    }

    // Waits after the tap, so that plus and minus have had time to open or close before a test
    // looks for them.
    void tap(int cell)
    {
        screen.tap(screen.placeOf(cell));
        screen.wait(0.3f);
    }

    // The plus and minus that are open; null when there are none.
    UnitCountNode* selector() const { return screen.findFront<UnitCountNode>(); }

    std::string getChosen()
    {
        std::string chosen;
        for (const auto& [unit, quantity] : grid->getCheckedUnits())
            chosen += fmt::format("{}x{} ", quantity, unit->getUnitMasterId());
        return chosen;
    }

    // Declared before the grid, so it is built first and goes last.
    ListScreen screen;
    Ref<MaterialBoxControlLayer> grid;
};

}

TEST_F(MaterialGrid, ATapTakesOnePieceAndOffersMoreUnlessNothingIsLeft)
{
    tap(0);
    ASSERT_TRUE(selector());
    EXPECT_TRUE(grid->getVisibleCurtain());
    screen.tap(selector()->getPlusButton());
    grid->refresh();
    screen.step(2);
    EXPECT_EQ(getChosen(), "2x34 ") << "filling the cell again takes nothing";
    screen.wait(0.3f);
    screen.savePicture("material-grid-selector");

    // This tap takes no piece of 36. Cell 1 then gives its single piece, which leaves nothing to
    // add, and the favourite in cell 3 gives none.
    tap(2);
    EXPECT_FALSE(selector() || grid->getVisibleCurtain()) << "a tap elsewhere only closes";
    tap(1);
    EXPECT_FALSE(selector());
    tap(3);
    EXPECT_FALSE(selector());
    EXPECT_EQ(getChosen(), "2x34 1x35 ");
    screen.savePicture("material-grid-chosen");
}

// They are wider than their stack, and reach over the gap to its neighbour.
TEST_F(MaterialGrid, PlusAndMinusStayOpenUnderATapOnTheirEdges)
{
    tap(0);
    const Rect plus = selector()->getPlusButton()->getWorldBoundingBox();
    const Rect minus = selector()->getMinusButton()->getWorldBoundingBox();
    // The first tap chose one piece. The right edge of plus makes it two, the left edge of minus
    // one, and the lower edge of plus two again.
    for (const Point edge : { Point(plus.maxX() - 3, plus.center().y), Point(minus.minX() + 3, minus.center().y),
             Point(plus.center().x, plus.minY() + 3) }) {
        screen.tap(edge);
        screen.wait(0.3f);
        ASSERT_TRUE(selector());
    }
    EXPECT_EQ(getChosen(), "2x34 ");
}

TEST_F(MaterialGrid, PlusAndMinusCloseAtTheirEnds)
{
    grid->setMaxCheckable(4);
    tap(2);
    screen.tap(selector()->getPlusButton());
    EXPECT_TRUE(selector());
    screen.tap(selector()->getPlusButton());
    screen.step(2);
    EXPECT_FALSE(selector()) << "the stack is used up";
    EXPECT_EQ(getChosen(), "3x36 ");

    // Three of 36 and one of 34 make the limit of 4.
    tap(0);
    EXPECT_FALSE(selector()) << "the last piece that the limit allows";
    tap(2);
    ASSERT_TRUE(selector()) << "to take some away";
    for (int piece = 0; piece < 3; ++piece)
        screen.tap(selector()->getMinusButton());
    screen.step(2);
    EXPECT_FALSE(selector());
    EXPECT_EQ(getChosen(), "1x34 ");
}

TEST_F(MaterialGrid, WhereNothingIsChosenATapReportsTheStack)
{
    std::string reports;
    grid->setCheckable(false);
    grid->setOnUnitPressed([&](const auto& unit, bool) { reports += "tap" + unit->getUnitMasterId() + " "; });
    openers::showUnitStatus = [&](const auto& unit) { reports += "details" + unit->getUnitMasterId() + " "; };
    // Cell 3 is the favourite, and still reports its tap while nothing can be chosen. Holding cell
    // 1 for 0.6 seconds opens the details and adds no tap when the finger lifts.
    tap(3);
    screen.hold(screen.placeOf(1), 0.6f);
    EXPECT_EQ(reports, "tap37 details35 ");
    EXPECT_FALSE(selector());

    grid->filterBy({ MaterialBoxFilterType::ELEMENT_WATER });
    EXPECT_EQ(grid->getItemCount(), 1);
    EXPECT_TRUE(grid->findUnitByUnitMasterId("34"));
}

TEST_F(MaterialGrid, AFilterClosesThePlusAndMinus)
{
    tap(2);
    ASSERT_TRUE(selector());
    grid->filterBy({ MaterialBoxFilterType::ELEMENT_WATER });
    screen.step(2);
    EXPECT_FALSE(selector() || grid->getVisibleCurtain()) << "they would open at the stack that has taken the place";
    // Closing gives nothing back: the piece from the first tap stays chosen.
    EXPECT_EQ(getChosen(), "1x36 ");
}
