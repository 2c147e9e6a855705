/*
 * Works the dialog in which a host sets up a room, and checks that the choices reach the user's
 * settings and then the room's own properties. The first test comes by way of the lobby and goes
 * on into the room; the other two open the dialog directly, each with a quest whose levels differ
 * in what they allow or give. Arrows and switches have no text, so they are found by tag.
 */
#include "game/screens/multiplayer/MultiplayRoomSettingDialog.h"
#include "game/userdata/settings/UserSettings.h"
#include "tests/support/LobbyScreen.h"

using namespace korvan;
using support::LobbyScreen;

namespace {
enum Tag { LEVEL_DOWN = 23, NEXT_MESSAGE = 24, LEVEL_UP = 45, PREVIOUS_MESSAGE = 38, RANGE = 42 };
// FIRST takes the number after ONLY, which is 13.
enum Reward { ONLY = 12, FIRST, SECOND = 15 };
}

TEST(RoomSettings, AreKeptAsTheyAreChosenAndTheRoomHasThem)
{
    LobbyScreen screen;
    screen.enterLobby({ .quest = LobbyScreen::chooseQuest("20007") });
    screen.tapText("Open a room");
    ASSERT_TRUE(screen.waitForText("Call for riders"));
    screen.settle();
    screen.savePicture("room-settings-one-reward");
    EXPECT_TRUE(screen.shows("10%"));
    auto* dialog = screen.findFront<MultiplayRoomSettingDialog>();
    // getChildByTag sees only direct children, so the layout is reached as the parent of a button
    // that find() has met further down.
    const auto* layout = screen.find({ RANGE }, dialog)->getParent();
    EXPECT_TRUE(layout->getChildByTag(ONLY)->isVisible());
    EXPECT_FALSE(layout->getChildByTag(FIRST)->isVisible() || layout->getChildByTag(SECOND)->isVisible())
        << "the first level has a single reward";
    screen.tap(layout->getChildByTag(PREVIOUS_MESSAGE));
    EXPECT_TRUE(screen.shows("For the story")) << "the last one comes before the first";
    // From the last message the first step leads round to index 0 and the second to index 1, which
    // is what the settings hold below.
    screen.tap(screen.find({ NEXT_MESSAGE }, dialog));
    screen.tap(screen.find({ NEXT_MESSAGE }, dialog));
    screen.tap(screen.find({ LEVEL_UP }, dialog));
    screen.tap(screen.find({ RANGE }, dialog));
    screen.settle();
    screen.savePicture("room-settings-levels");
    EXPECT_EQ(UserSettings::getMultiplayRoomMessageIndex(), 1);
    EXPECT_FALSE(UserSettings::isMultiplayRoomPublic());

    screen.tapText("Call for riders");
    ASSERT_TRUE(screen.waitForText("Leave"));
    screen.settle();
    screen.savePicture("room-private");
    // A reference, so the check after "Open to all" sees the changed property without asking for
    // it again.
    const relay::Hashtable& room = screen.room.game.getRoomProperty();
    // Ids count from 1 and the index from 0, so index 1 is message "2". The level went up once,
    // from 1 to 2.
    EXPECT_EQ(room.getText(RoomKeys::pRoomMessageIdKey), "2");
    EXPECT_EQ(room.getInt(RoomKeys::pRoomDifficultyKey), 2);
    EXPECT_FALSE(room.getBool(RoomKeys::pRoomIsPublicKey));

    screen.tapText("Open to all");
    screen.settle();
    EXPECT_TRUE(screen.tapText("Yes"));
    screen.settle();
    EXPECT_TRUE(room.getBool(RoomKeys::pRoomIsPublicKey));
    EXPECT_FALSE(screen.shows("Open to all"));
}

TEST(RoomSettings, ALevelHasToBeReachedFirst)
{
    LobbyScreen screen;
    MultiplayRoomSettingDialog::open(LobbyScreen::chooseQuest("20003"));
    ASSERT_TRUE(screen.waitForText("Call for riders"));
    screen.settle();
    auto* dialog = screen.findFront<MultiplayRoomSettingDialog>();
    // One step up leads to a level that this player hasn't reached, and the button to open the
    // room goes away.
    screen.tap(screen.find({ LEVEL_UP }, dialog));
    screen.settle();
    screen.savePicture("room-settings-barred");
    EXPECT_FALSE(screen.shows("Call for riders"));
}

TEST(RoomSettings, ALevelWithoutARewardPromisesNone)
{
    LobbyScreen screen;
    MultiplayRoomSettingDialog::open(LobbyScreen::chooseQuest("20006"));
    ASSERT_TRUE(screen.waitForText("Call for riders"));
    screen.settle();
    auto* dialog = screen.findFront<MultiplayRoomSettingDialog>();
    // Twice up leads from the first level to the third. The step down later lands on the second,
    // so the promise has to vanish again and not just stay away.
    screen.tap(screen.find({ LEVEL_UP }, dialog));
    screen.tap(screen.find({ LEVEL_UP }, dialog));
    ASSERT_TRUE(screen.shows("Perhaps you win")) << "only the third has one";
    screen.savePicture("room-settings-third-level");
    screen.tap(screen.find({ LEVEL_DOWN }, dialog));
    screen.savePicture("room-settings-second-level");
    EXPECT_FALSE(screen.shows("Perhaps you win"));
}
