/*
 * Checks the unit menu, the unit box and which screens ask for the units' voices. The menu is
 * opened twice, before and after everything is unlocked, and its rows are compared as one string.
 * The box is worked by touch on both displays, and the files of the screens are compared by their
 * paths alone.
 */
#include "game/app/openScreen.h"
#include "game/screens/growth/AbilityUnitSelectScene.h"
#include "game/screens/growth/enhancing/EnhanceTopScene.h"
#include "game/screens/units/UnitBoxScene.h"
#include "game/screens/units/UnitMenuLayer.h"
#include "game/screens/units/UnitStatusScene.h"
#include "game/userdata/UserData.h"
#include "tests/support/HubScreen.h"

using namespace engine;
using namespace korvan;

namespace {

// What the rows say, from the top.
std::string listRows(AbsMenuLayer& menu)
{
    std::string rows;
    for (int index = 0; index < menu.getItemCount(); ++index) {
        // The cast is unchecked, so the menu may hold only rows of this type.
        auto* row = static_cast<MenuItemSimpleNode*>(menu.getItemByIndex(index));
        rows += row->getIconTitleLabel()->getString() + (row->isLocked() ? "(locked) " : " ");
    }
    return rows;
}

}

TEST(UnitLab, ListsWhatIsLockedLast)
{
    support::HubScreen screen;
    auto open = [&] {
        auto menu = UnitMenuLayer::create(screen.token());
        menu->show();
        screen.wait(0.4f);
        return menu;
    };
    auto menu = open();
    // Locked rows move to the end and keep their order among themselves. Once unlocked, they stand
    // between Evolve and Sell.
    EXPECT_EQ(listRows(*menu), "Decks Rental units Enhance Evolve Sell Lists Abilities(locked) Multi-evolve(locked) ");
    screen.savePicture("unit-lab-locked");
    menu->dismiss();

    screen.unlockEverything();
    // A new menu is created after the unlocking, as the rows are compared on a fresh list and not
    // on one already shown.
    menu = open();
    EXPECT_EQ(listRows(*menu), "Decks Rental units Enhance Evolve Abilities Multi-evolve Sell Lists ");
    screen.savePicture("unit-lab");

    const float place = menu->getPositionX();
    // Brings the row for the lists into view without an animation, so that one step is enough
    // before its place is read for the tap.
    menu->getScroll()->scrollToPoint({}, false);
    screen.step();
    screen.tap(menu->getBoundingBox(UnitMenuLayer::LIST).center());
    screen.wait(0.5f);
    screen.savePicture("unit-lab-lists");
    // The menu moves to the left while the lists are open, and the back key must return it to
    // exactly where it was.
    EXPECT_LT(menu->getPositionX(), place);
    screen.back();
    screen.wait(0.5f);
    EXPECT_FLOAT_EQ(menu->getPositionX(), place);
}

TEST(UnitBoxScreen, ShowsUnitsAndMaterialsAndTheirDetails)
{
    for (Size display : { support::NORMAL_DISPLAY, support::WIDE_DISPLAY }) {
        support::OnlineScreen screen(display, "veteran");
        screen.open(create<UnitBoxScene>(screen.token()));
        screen.wait(0.5f);
        screen.savePicture("unit-box");
        EXPECT_TRUE(screen.shows(fmt::format("{}/100", UserData::getInstance()->getUnitBoxSize())));

        // The touch points are meant for a width of 1136 and move with the centre of the screen. A
        // width of 1336 would give a shift of 100 and put the first tap at x 390.
        const float shift = (display.width - 1136) / 2;
        screen.tap({ 290 + shift, 536 });
        screen.wait(0.3f);
        screen.savePicture("unit-box-materials");
        // The count out of 100 belongs to the units alone and disappears with the materials.
        EXPECT_FALSE(screen.shows("/100"));

        screen.tap({ 99 + shift, 424 });
        ASSERT_TRUE(screen.waitUntil([] { return runningSceneAs<UnitStatusScene>(); }));
        screen.tap({ 99 + shift, 424 }); // the second half of a double tap opens no picture over the page
        screen.wait(0.5f);
        screen.back();
        // Coming back may take longer than other changes of scene, so this wait has a limit of its
        // own.
        ASSERT_TRUE(screen.waitUntil([] { return runningSceneAs<UnitBoxScene>(); }, std::chrono::seconds(5)));
        screen.tap({ 99 + shift, 424 });
        EXPECT_TRUE(screen.waitUntil([] { return runningSceneAs<UnitStatusScene>(); })) << "it takes touches again";
    }
}

// They are many, and nobody speaks where a unit is only to be chosen.
TEST(UnitBoxScreen, AloneFetchesTheVoicesOfAllUnits)
{
    support::OnlineScreen screen(support::NORMAL_DISPLAY, "veteran");
    // One file in the folder of unit voices is enough for a yes.
    const auto fetchesVoices = [](const AssetNames& files) {
        return std::ranges::any_of(
            files, [](const std::string& file) { return file.starts_with("sound/voice_unit/"); });
    };
    EXPECT_TRUE(fetchesVoices(filesOf<UnitBoxScene>()));
    EXPECT_FALSE(fetchesVoices(filesOf<EnhanceTopScene>()));
    EXPECT_FALSE(fetchesVoices(filesOf<AbilityUnitSelectScene>()));
}
