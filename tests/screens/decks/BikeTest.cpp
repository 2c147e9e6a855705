/*
 * Checks the choice of a deck's bike, on a normal and on a wide display. The tests go from the
 * deck editor into the bike selection, pick a bike or tap the home button, and count the save
 * calls that reach the server. A choice changes the deck on the device at once, while the save
 * follows when the player leaves.
 */
#include "game/screens/decks/editor/UnitOrganizationBikeSelectScene.h"
#include "game/ui/grid/GridBase.h"
#include "tests/screens/decks/DeckEditorScreen.h"

using namespace korvan;

namespace {

struct DeckBikes : testing::TestWithParam<engine::Size> {
    DeckEditorScreen screen{ GetParam() };

    [[nodiscard]] bool openBikes()
    {
        screen.tap(screen.slot(56));
        return screen.reach<UnitOrganizationBikeSelectScene>();
    }
    void chooseBike(int index)
    {
        screen.tap(screen.findFront<GridBase>()->getCell(index));
        screen.settle();
        screen.savePicture("deck-bike-question");
        // Taps only if a dialog is there, so the helper also serves for the bike that is ridden
        // already.
        screen.agree();
    }
};

}

TEST_P(DeckBikes, AnotherIsRiddenFromNowOnAndTheServerHearsOfIt)
{
    ASSERT_TRUE(screen.open());
    ASSERT_TRUE(openBikes());
    screen.savePicture("deck-bikes");
    const std::string before = screen.deck(0).getBikeBoxId();
    chooseBike(0); // the one that it rides
    EXPECT_TRUE(engine::runningSceneAs<UnitOrganizationBikeSelectScene>());
    chooseBike(1);
    ASSERT_TRUE(screen.reach<DeckEditorScreen::Editor>());
    EXPECT_NE(screen.deck(0).getBikeBoxId(), before);
    screen.savePicture("deck-editor-bike");
    screen.tapBack();
    screen.settle();
    // Two choices were made but one call is expected, as the save comes with leaving the editor.
    EXPECT_EQ(screen.countSaves(), 1);
}

TEST_P(DeckBikes, TheWayHomeSavesTheDecksFirst)
{
    ASSERT_TRUE(screen.open());
    ASSERT_TRUE(openBikes());
    screen.tapHome();
    screen.settle();
    EXPECT_EQ(screen.countSaves(), 1);
}

INSTANTIATE_TEST_SUITE_P(OnBothDisplays, DeckBikes, testing::Values(support::NORMAL_DISPLAY, support::WIDE_DISPLAY));
