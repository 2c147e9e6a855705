/*
 * Sells units and materials through the real scene against a server in the test, on a normal and a
 * wide display. A test taps cells, presses the sell button and confirms the questions, then
 * compares the label with the price, the player's data and what has arrived at the server. The
 * price stands for the choice: "0" means that nothing is chosen, and a changed text that the
 * choice has changed. The fixture opens the scene anew for each test, with a fixed order of the
 * units, since cells are addressed by row and column.
 */
#include "game/master/owned/MaterialUnit.h"
#include "game/master/owned/Unit2.h"
#include "game/screens/units/UnitBoxExceedsMaxDialog.h"
#include "game/screens/units/UnitSellScene.h"
#include "game/screens/units/UnitStatusScene.h"
#include "game/screens/units/status/UnitStatusLayer.h"
#include "game/screens/units/status/statusTags.h"
#include "game/ui/widgets/UnitCountNode.h"
#include "game/userdata/UserData.h"
#include "game/userdata/settings/UserSettings.h"
#include "tests/support/OnlineScreen.h"

using namespace engine;
using namespace korvan;

namespace {

// Holds for a display 1136 wide. On a wider one, half of the surplus has to be added to x, as
// placeOf does for the cells.
constexpr Point MATERIALS{ 290, 536 };
constexpr int SELL = 16;
constexpr int COINS = 23;

// The veteran's units by their numbers: "1" to "13" stand in decks, "14" is a favourite.
class Selling : public testing::TestWithParam<Size> {
protected:
    Selling()
    {
        // Has to come before the scene is opened, as the tests expect certain units in certain
        // cells.
        UserSettings::setDefaultSortType(UnitBoxSortType::ACQUIRE);
        screen.step(); // the settings take it over after the frame
        open();
    }

    void open()
    {
        screen.open(create<UnitSellScene>(screen.token()));
        screen.wait(0.5f);
    }

    // The cell in a row and a column of the window.
    static Point placeOf(int row, int column)
    {
        // Cells are 125 apart, and rows count downwards while y grows upwards. Row 2 and column 1
        // at a width of 1136 give x = 99 + 125 = 224 and y = 424 - 250 = 174. A wider display
        // moves the cells right by half of the surplus.
        const float x = 99 + 125 * static_cast<float>(column) + (GetParam().width - 1136) / 2;
        return { x, 424 - 125 * static_cast<float>(row) };
    }
    void tapCell(int row, int column)
    {
        screen.tap(placeOf(row, column));
        screen.wait(0.3f);
    }

    // The label has to exist, as the result of the search is used unchecked.
    std::string getText(int tag) const { return screen.find<Label>({ tag })->getString(); }
    size_t countSales() { return screen.server.arrivals("sell").size(); }

    support::OnlineScreen screen{ GetParam(), "veteran" };
    const UserData& player = *UserData::getInstance();
};

}

TEST_P(Selling, TakesUnitsAndPiecesTogetherAndOpensAnewOnTheSameTab)
{
    const int owned = player.getUnitBoxSize();
    const int lanterns = player.getMaterialUnitById("34")->getCount();
    // At six cells to a row this is the 14th, 2 * 6 + 1 + 1, so the favourite, which can't be
    // chosen. Columns 2 and 5 of the same row are the 15th and the 18th, beyond the units in
    // decks.
    tapCell(2, 1);
    EXPECT_EQ(getText(COINS), "0") << "a favourite";
    tapCell(2, 2);
    tapCell(2, 5);
    EXPECT_NE(getText(COINS), "0");
    screen.savePicture("selling-units");

    // The units chosen before stay chosen while the other tab is shown, so that one sale takes
    // both.
    screen.tap(MATERIALS + Point((GetParam().width - 1136) / 2, 0));
    screen.wait(0.3f);
    tapCell(0, 0);
    // The tap on the cell has chosen one piece and the plus button adds another, hence the two
    // lanterns fewer at the end.
    screen.tap(screen.findFront<UnitCountNode>()->getPlusButton());
    screen.wait(0.3f);
    screen.savePicture("selling-materials");

    screen.tap(screen.find({ SELL }));
    screen.wait(0.5f);
    screen.savePicture("selling-warning");
    ASSERT_TRUE(screen.tapText("Yes"));
    screen.wait(0.7f);
    screen.savePicture("selling-question");
    // Taken before the first tap, so that the second goes to the same point even if the dialog has
    // gone by then. The two taps may cause no more than one sale.
    const Point yes = Selling::screen.centerOf(*screen.findText("Yes"));
    // Kept for comparison alone: another running scene is the sign that the sale is through and
    // the screen has been opened anew.
    auto* sold = runningScene();
    screen.tap(yes);
    screen.tap(yes);
    ASSERT_TRUE(screen.waitUntil([&] { return runningScene() != sold; }));
    screen.wait(0.5f);

    EXPECT_EQ(countSales(), 1u);
    EXPECT_EQ(player.getUnitBoxSize(), owned - 2);
    EXPECT_EQ(player.getMaterialUnitById("34")->getCount(), lanterns - 2);
    EXPECT_EQ(getText(COINS), "0");
    EXPECT_TRUE(screen.findFront<UnitSellScene>() || runningSceneAs<UnitSellScene>());
}

TEST_P(Selling, AUnitThatIsLockedMeanwhileIsNoLongerChosen)
{
    tapCell(2, 2);
    tapCell(2, 5);
    const std::string priceOfBoth = getText(COINS);
    // Holding a cell opens the page of its unit, where a tap on the heart locks it.
    screen.hold(placeOf(2, 2), 0.7f);
    ASSERT_TRUE(screen.waitUntil([] { return runningSceneAs<UnitStatusScene>(); }));
    screen.wait(0.6f);
    screen.tap(screen.find({ statusTags::MARK_FAVORITE }, runningSceneAs<UnitStatusScene>()->getCurrentLayer()));
    screen.settle();
    screen.back();
    ASSERT_TRUE(screen.waitUntil([] { return runningSceneAs<UnitSellScene>(); }));
    screen.wait(0.5f);
    screen.savePicture("selling-locked");
    const std::string priceOfOne = getText(COINS);
    EXPECT_NE(priceOfOne, priceOfBoth);
    // The tap on the locked unit changes nothing. The next one takes the other unit off again, and
    // "0" proves that it was the last one chosen.
    tapCell(2, 2);
    EXPECT_EQ(getText(COINS), priceOfOne);
    tapCell(2, 5);
    EXPECT_EQ(getText(COINS), "0");
}

TEST_P(Selling, AfterALostAnswerOnlyWhatIsLeftStaysChosen)
{
    // Confirms for as long as there is a "Yes" to tap, so it doesn't depend on how many questions
    // a sale asks.
    const auto sell = [this] {
        screen.tap(screen.find({ SELL }));
        screen.wait(0.7f);
        while (screen.shows("Yes")) {
            screen.tapText("Yes");
            screen.wait(0.7f);
        }
        screen.settle();
    };
    const int owned = player.getUnitBoxSize();
    tapCell(2, 2);
    // The server carries out the sale, but the screen doesn't learn of it and keeps the first unit
    // chosen.
    screen.server.script("sell", support::fault::lostAnswer(), 1);
    sell();
    ASSERT_TRUE(screen.answer("api_generic_error_communication_traffic"));
    const std::string priceOfOne = getText(COINS);
    tapCell(2, 5);
    EXPECT_NE(getText(COINS), priceOfOne);
    // Still names the unit that is already sold, so the server refuses the whole sale. The box
    // then holds one unit fewer, the first, while the second stays both owned and chosen until the
    // third attempt.
    sell();
    ASSERT_TRUE(screen.answer("api_outdated_screen_error"));
    screen.wait(0.5f);
    EXPECT_EQ(player.getUnitBoxSize(), owned - 1);
    EXPECT_NE(getText(COINS), "0") << "the second unit is still chosen";
    sell();
    EXPECT_EQ(player.getUnitBoxSize(), owned - 2);
}

TEST_P(Selling, OfNothingIsRefusedAndARefusedSaleKeepsTheChoice)
{
    // With nothing chosen, the button leads to a message instead of a question.
    screen.tap(screen.find({ SELL }));
    EXPECT_TRUE(screen.answer("dialog_error_zero_unit"));

    tapCell(2, 2);
    const std::string price = getText(COINS);
    screen.server.script("sell", support::fault::error(10350102));
    screen.tap(screen.find({ SELL }));
    while (screen.shows("Yes")) {
        screen.tapText("Yes");
        screen.wait(0.7f);
    }
    screen.settle();
    screen.tapText("OK");
    screen.wait(0.5f);
    EXPECT_EQ(getText(COINS), price);
    // A second tap on the same cell takes the unit off, which also shows that the list accepts
    // touches after the refusal.
    tapCell(2, 2);
    EXPECT_EQ(getText(COINS), "0") << "the list is alive";
}

// The index follows the order of the values: 0 is the normal display, 1 the wide one.
INSTANTIATE_TEST_SUITE_P(Displays, Selling, testing::Values(support::NORMAL_DISPLAY, support::WIDE_DISPLAY),
    [](auto display) { return display.index ? "Wide" : "Normal"; });

TEST(UnitBoxFull, OffersTheWaysToMakeRoom)
{
    support::OnlineScreen screen(support::NORMAL_DISPLAY, "veteran");
    UnitBoxExceedsMaxDialog::create(nullptr)->show();
    screen.wait(0.5f);
    screen.savePicture("unit-box-full");
    ASSERT_TRUE(screen.tapText("Sell"));
    EXPECT_TRUE(screen.waitUntil([] { return runningSceneAs<UnitSellScene>(); }));
}
