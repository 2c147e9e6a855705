/*
 * Plays the deck lesson on a small tutorial table of its own and follows the pointer by tapping
 * wherever the tutorial layer points. The fixture sets the progress on the server and on the
 * device before a test opens the editor; the tests then watch the filled slot, the number of saves
 * and the tutorial page. The last test takes the lesson from the home through a whole game,
 * without the fixture.
 */
#include "game/master/tutorial/TutorialType.h"
#include "game/screens/decks/editor/UnitOrganizationUnitSelectionScene.h"
#include "game/ui/tutorial/TutorialLayer.h"
#include "game/userdata/player/isTeaching.h"
#include "tests/screens/decks/DeckEditorScreen.h"
#include "tests/support/Game.h"
#include "tests/support/Masters.h"

using namespace korvan;

namespace {

constexpr int LAST_SLOT = 4;

struct DeckLesson : testing::Test, DeckEditorScreen {
    DeckLesson()
    {
        support::Masters::put(
            "tutorial_content", R"([{ "id": "91", "type": "deck" }, { "id": "92", "type": "quest" }])");
        support::Masters::put(
            "tutorial_sequence", R"([{ "id": "1", "contents": [{ "content_id": "91" }, { "content_id": "92" }] }])");
        server.editPlayer([](server::Player& owner) { owner.info().set("tutorial_progress", 0); });
        // The device holds its own copy of the progress, so it is set to the same 0 as the
        // server's row; otherwise the two would disagree about the lesson.
        player->setTutorialProgress(0);
        player->setLocalTutorialProgress(0);
        player->setTutorialPage(2); // two taps at home have led here
    }

    bool followPointer()
    {
        if (!waitUntil([this] { return findFront<TutorialLayer>(); }))
            return false;
        wait(0.5f);
        tap(findFront<TutorialLayer>()->getTouchRect().center());
        return true;
    }

    UserData* player = UserData::getInstance();
};

}

TEST_F(DeckLesson, LeadsAUnitIntoTheEmptySlotAndHome)
{
    // Index 2 and the id deck3 are the same deck, as indexes count from 0; its slot is emptied
    // here, and it is made current and read again as deck(2).
    DeckBox::get()->setUnitAt(2, LAST_SLOT, "");
    player->setCurrentDeckId("deck3"); // cheap enough for anybody else
    ASSERT_TRUE(open());
    ASSERT_TRUE(followPointer());
    ASSERT_TRUE(reach<UnitOrganizationUnitSelectionScene>());
    ASSERT_TRUE(followPointer());
    savePicture("deck-lesson");
    ASSERT_TRUE(followPointer());
    ASSERT_TRUE(reach<Editor>());
    EXPECT_NE(deck(2).getUnitId(LAST_SLOT), "");
    ASSERT_TRUE(followPointer());
    settle();
    EXPECT_EQ(countSaves(), 1);
}

TEST_F(DeckLesson, PointsHomeAgainAfterARefusedSave)
{
    player->setTutorialPage(5);
    ASSERT_TRUE(open());
    // Nothing has been edited, so the deck is marked as changed to make the tap on the pointer
    // send a save.
    DeckManager::getInstance()->setShouldUpdateDeck(true);
    // Just one request is refused: the save after the dialog gets through, which makes two
    // arrivals in all.
    server.script("deck", support::fault::error(10380101), 1);
    ASSERT_TRUE(followPointer());
    settle();
    tap(findFront<AbsDialog>()->getCancelButton());
    ASSERT_TRUE(followPointer());
    settle();
    EXPECT_EQ(countSaves(), 2);
    EXPECT_EQ(player->getTutorialPage(), 6) << "by which the home goes on with the lesson";
}

TEST_F(DeckLesson, IsPassedWhenTheSlotIsFull)
{
    ASSERT_TRUE(open());
    EXPECT_TRUE(waitUntil([] { return !isTeaching(TutorialType::DECK); }));
    EXPECT_FALSE(findFront<TutorialLayer>());
}

TEST(DeckLessonWalk, LeadsFromTheHomeThroughTheEditorAndOnToTheRoad)
{
    support::Game game;
    ASSERT_TRUE(game.walk("deck-lesson"));
    EXPECT_EQ(UserData::getInstance()->getTutorialProgress(), 3);
    EXPECT_EQ(UserData::getInstance()->getCurrentDeck().getUnitId(LAST_SLOT), "5");
}
