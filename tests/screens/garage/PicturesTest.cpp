/*
 * Walks a player's way through the bikes, the bike parts and the shop, and saves a picture at each
 * stop for a person to look at. The assertions only make sure that the walk has got where the next
 * step needs it to be; how a picture looks fails no test. The stops build on one another: a dialog
 * left open, a new name or a bike taken apart shapes what the following steps find, so a step
 * can't be moved alone.
 */
#include "game/screens/garage/BikeBoxDetailDialog.h"
#include "game/screens/garage/DeckSetBikeConfirmDialog.h"
#include "game/screens/garage/parts/BikePartsDetailDialog.h"
#include "tests/screens/garage/GarageScreen.h"

using namespace korvan;

namespace {

// Looked at, not compared: each screen and dialog as a player meets it.
struct GarageTour : testing::TestWithParam<engine::Size> {
    GarageScreen screen{ GetParam() };

    void look(const std::string& name)
    {
        // Gives what has just opened a moment to move into place before the picture is taken.
        screen.wait(0.4f);
        screen.savePicture("garage-" + name);
    }
    // Settles after going back, so that the next tap meets the screen beneath and not a dialog on
    // its way out.
    void lookAndClose(const std::string& name)
    {
        look(name);
        screen.back();
        screen.settle();
    }
    // Looks for the front grid at every call, because the tours change scenes between calls and a
    // kept pointer could belong to one that is gone.
    engine::Node* cell(int index) { return screen.findFront<GridBase>()->getCell(index); }
};

}

TEST_P(GarageTour, OfTheBikes)
{
    ASSERT_TRUE(screen.openMenu());
    look("menu");
    screen.tapText("Your bikes");
    ASSERT_TRUE(screen.arrive());
    look("top");
    screen.press("Polish");
    lookAndClose("strengthen");
    screen.press(TopTag::NEXT);
    screen.press("Name");
    look("rename");
    screen.findFront<engine::EditBox>()->setText("忘れ形見の青い流星号でＧＯ"); // as long as a name can be
    screen.press("Rename");
    look("top-long-name");
    screen.press("Take apart");
    look("dismantle");

    screen.press("Take apart");
    look("dismantle-really");
    screen.press("Yes");
    look("dismantled");
    screen.press("OK");
    look("top-after");

    screen.press("Look");
    ASSERT_TRUE(screen.arrive());
    screen.tap(cell(3));
    look("skins");
    screen.back();
    ASSERT_TRUE(screen.arrive());
    screen.press(TopTag::SORT);
    look("sort");
    screen.press("All parts");
    look("top-total");
    screen.press(TopTag::NEXT);
    screen.press("Name");
    screen.findFront<engine::EditBox>()->setText("忘れ形見の青い流星号でＧＯ");
    screen.press("Rename");
    screen.garage.showBikeBoxListScene();
    ASSERT_TRUE(screen.arrive());
    look("bike-list");
    BikeBoxDetailDialog::open(GarageScreen::bike("2"));
    lookAndClose("bike-details");
    DeckSetBikeConfirmDialog::ask(GarageScreen::bike("1"), GarageScreen::bike("2"), [] {});
    lookAndClose("deck-bike");
    // With null in place of the first bike there is none to be replaced.
    DeckSetBikeConfirmDialog::ask(nullptr, GarageScreen::bike("5"), [] {});
    lookAndClose("deck-first-bike");
}

TEST_P(GarageTour, OfTheParts)
{
    ASSERT_TRUE(screen.openFromMenu("Bike parts"));
    look("parts-list");
    screen.tap(cell(1));
    screen.settle();
    lookAndClose("part-details");
    screen.press("Sub");
    look("parts-list-sub");

    screen.garage.setCurrentBikeBox(GarageScreen::bike("2"));
    screen.garage.showBikePartsSelectScene();
    ASSERT_TRUE(screen.arrive());
    look("parts-select");
    screen.tap(cell(2));
    screen.settle();
    look("part-overwrite");
    screen.press("Yes");
    lookAndClose("part-disappears");
    screen.garage.setCurrentBikeBox(GarageScreen::bike("3"));
    // Bike and slot change while the select scene stays open, so the same cell leads to another
    // dialog than before.
    screen.garage.setCurrentSelectParts(BikeGarageManager::SUB_PARTS_2);
    screen.tap(cell(2));
    screen.settle();
    lookAndClose("part-free-slot");
}

TEST_P(GarageTour, OfTheShop)
{
    ASSERT_TRUE(screen.openFromMenu("Bike Shop"));
    look("shop");
    screen.press("Buy");
    lookAndClose("shop-buy-set");
    for (const std::string name : { "shop-next", "shop-third" }) {
        screen.tap(screen.find({ TopTag::NEXT }));
        screen.wait(1);
        look(name);
    }
    screen.press("Parts");
    look("shop-parts");
    screen.press("Buy");
    lookAndClose("shop-buy-parts");
    screen.tap(screen.centerOf(*cell(1)) + engine::Point(372, 0)); // one without a special price
    screen.settle();
    ASSERT_TRUE(screen.shows("x1"));
    // Aims 120 to the right of the count, which has to be on show first, as the result of findText
    // is dereferenced.
    screen.tap(screen.centerOf(*screen.findText("x1")) + engine::Point(120, 0));
    look("shop-buy-many");
}

INSTANTIATE_TEST_SUITE_P(OnBothDisplays, GarageTour, testing::Values(support::NORMAL_DISPLAY, support::WIDE_DISPLAY));
