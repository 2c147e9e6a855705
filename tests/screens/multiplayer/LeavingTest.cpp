// Who leaves a room, when and how; and where it leaves the others.
#include "game/app/SceneBase.h"
#include "game/app/openScreen.h"
#include "game/base/StringResource.h"
#include "game/screens/decks/DeckManager.h"
#include "game/userdata/UserData.h"
#include "game/userdata/decks/DeckBox.h"
#include "tests/support/LobbyScreen.h"
#include "tests/support/Rider.h"

using namespace korvan;
using support::LobbyScreen;
using support::RelayPeer;

namespace {

// Waits for the client's state first and then for the text of the lobby's button, so it holds only
// when both the connection and the screen are back. If the first wait fails, the second is
// skipped.
bool isInLobby(LobbyScreen& screen)
{
    return screen.waitUntil([&] { return screen.room.game.getState() == PhotonState::IN_LOBBY; })
        && screen.waitForText("Open a room");
}

// One way in which a room ends for its guest. The dialog is a key of the text table, and leadsHome
// tells where the answer leads: home, or else back to the lobby.
struct Farewell {
    const char* how;
    // A plain function pointer, so the lambdas below can't capture and have to work with the two
    // parameters: the guest's own screen and the host's end of the relay.
    void (*leave)(LobbyScreen& screen, RelayPeer& host);
    const char* dialog;
    bool leadsHome;
};

// The two endings that come from the host stand first, and a test below takes just those with
// first(2). A new row has to keep that order.
const Farewell OF_HOST[] = {
    { "the host closes the room", [](LobbyScreen&, RelayPeer& host) { host.send(RoomEvent::BREAK_UP_ROOM); },
        "dialog_break_up_multi_room", false },
    { "the host's game ends", [](LobbyScreen&, RelayPeer& host) { host.client.disconnect(); },
        "dialog_break_up_multi_room", false },
    { "the relay is gone", [](LobbyScreen& screen, RelayPeer&) { screen.room.loseRelay(); },
        "dialog_disconnect_multiplay", true },
};

}

TEST(Leaving, AGuestHearsWhyTheRoomIsGoneAndGoesOn)
{
    // Two places times three endings make six passes, each with a LobbyScreen of its own, so that
    // nothing is left over from the ending before.
    for (bool isEditingDeck : { false, true }) {
        for (const Farewell& farewell : OF_HOST) {
            SCOPED_TRACE(std::string(farewell.how) + (isEditingDeck ? ", in the deck editor" : ""));
            LobbyScreen screen;
            RelayPeer& host = screen.open({ .number = "00001" });
            screen.enterLobby();
            screen.join("Host 00001", host);
            if (isEditingDeck)
                screen.openDeckEditor();
            farewell.leave(screen, host);
            EXPECT_TRUE(screen.answer(farewell.dialog));
            // The trail is compared at once, without a wait: by the time the dialog is answered,
            // the way home has to be taken. The lobby needs a new connection state and list, so
            // that is waited for.
            if (farewell.leadsHome)
                EXPECT_EQ(screen.trail, "returnToHome");
            else
                EXPECT_TRUE(isInLobby(screen));
        }
    }
}

// Such as an update of the data. In the room below nothing reacts any more.
TEST(Leaving, ANoticeThatGoesUnreadWithASceneOverTheRoomLeadsOnAllTheSame)
{
    for (const Farewell& farewell : OF_HOST) {
        SCOPED_TRACE(farewell.how);
        LobbyScreen screen;
        RelayPeer& host = screen.open({ .number = "00001" });
        screen.enterLobby();
        screen.join("Host 00001", host);
        // This bare scene lies over the room while the room ends. Popping it further down takes
        // the notice away without an answer.
        engine::Director::getInstance().pushScene(SceneBase::create());
        screen.step();
        farewell.leave(screen, host);
        // The notice has to be up before the scene is popped, else the pop would take nothing away
        // and the pass would prove nothing.
        ASSERT_TRUE(screen.waitForText(tableText(farewell.dialog)));
        engine::Director::getInstance().popScene();
        // Nobody has answered, so the room has to move on by itself, and the way home gets up to
        // five seconds here.
        if (farewell.leadsHome)
            EXPECT_TRUE(screen.waitUntil([&] { return screen.trail == "returnToHome"; }, std::chrono::seconds(5)));
        else
            EXPECT_TRUE(isInLobby(screen));
    }
}

// Such as home, after that update.
TEST(Leaving, ANoticeThatGoesUnreadWithTheRoomLeadsNowhere)
{
    LobbyScreen screen;
    RelayPeer& host = screen.open({ .number = "00001" });
    screen.enterLobby();
    screen.join("Host 00001", host);
    screen.room.loseRelay();
    ASSERT_TRUE(screen.waitForText(tableText("dialog_disconnect_multiplay")));
    // This takes the room away together with its notice, where the pop in the test before brought
    // the room back.
    replaceAllScenes(SceneBase::create());
    // Two frames give a late reaction the chance to write to the trail. Without them an empty
    // trail would say little.
    screen.step(2);
    EXPECT_EQ(screen.trail, "");
}

// The next ride may begin without a way home, and the server pays the units of the deck that it knows.
TEST(Leaving, ADeckThatIsBeingChangedAsTheRoomClosesIsSaved)
{
    LobbyScreen screen;
    RelayPeer& host = screen.open({ .number = "00001" });
    screen.enterLobby();
    screen.join("Host 00001", host);
    screen.openDeckEditor();
    // Index 0 here is the server's deck1. The unit from place 2 is set at place 1 and looked for
    // as unit1 at the end, so the id is one that the player has.
    const std::string moved = DeckBox::get()->getDeckByIndex(0).getUnitId(2);
    DeckBox::get()->setUnitAndReplace(0, 1, moved);
    // The unit is set on the box directly and not through the editor's buttons, so the manager has
    // to be told of the change by hand.
    DeckManager::getInstance()->noteChange();
    host.send(RoomEvent::BREAK_UP_ROOM);
    EXPECT_TRUE(screen.answer("dialog_break_up_multi_room"));
    EXPECT_TRUE(isInLobby(screen));
    screen.settle();
    // Asks the server's own rows and not the client's DeckBox, which has the moved unit whether or
    // not it was saved.
    const auto me = support::Rider::withId(screen.server, UserData::getInstance()->getID());
    EXPECT_EQ(me.look().row("deck_box").text("deck1.unit1"), moved);
}

TEST(Leaving, TheDecksDontOpenForARoomThatIsLeftInThatFrame)
{
    LobbyScreen screen;
    RelayPeer& host = screen.open({ .number = "00001" });
    screen.enterLobby();
    screen.join("Host 00001", host);
    screen.tapText("Edit decks");
    // Called on the scene itself right after the tap, with no step between, so that the leaving
    // meets the opening of the decks.
    SceneBase::getRunning()->onAndroidBackKeyPressed();
    EXPECT_TRUE(isInLobby(screen));
}

TEST(Leaving, AGuestWhoseHostGoesBeforeSayingWhoTheyAreFindsOtherRooms)
{
    // The lost relay is left out: without it there would be no lobby with other rooms to come back
    // to.
    for (const Farewell& farewell : std::span(OF_HOST).first(2)) {
        SCOPED_TRACE(farewell.how);
        LobbyScreen screen;
        RelayPeer& host = screen.open({ .number = "00001" });
        screen.open({ .number = "00002" });
        screen.enterLobby();
        screen.tapText("Host 00001");
        // Here the test stops halfway through joining: the guest has sent their USER_DATA, and the
        // test sends nothing back. The host's client is serviced inside the loop, so that its end
        // takes in what has arrived.
        ASSERT_TRUE(screen.waitUntil([&] {
            host.client.service();
            return !host.received(RoomEvent::USER_DATA).empty();
        }));
        farewell.leave(screen, host);
        // The same dialog for both endings, and not the row's own: whoever hasn't been seated yet
        // is told that joining failed, not that the room was closed.
        EXPECT_TRUE(screen.answer("dialog_failed_join_room"));
        EXPECT_TRUE(isInLobby(screen));
        EXPECT_TRUE(screen.waitForText("Host 00002"));
    }
}

TEST(Leaving, AGuestWhoGoesIsBackInTheLobbyAndTheRoomGoesOn)
{
    LobbyScreen screen;
    RelayPeer& host = screen.open({ .number = "00001" });
    screen.enterLobby();
    screen.join("Host 00001", host);
    screen.tapText("Ready!");
    screen.settle();
    EXPECT_FALSE(screen.shows("Leave")) << "who is ready has to cancel first";
    screen.back();
    EXPECT_TRUE(isInLobby(screen));
    // Counted at the host's end: one rider left means that the host is still in the room, where a
    // closed one would be gone. The news travels over the relay, so it is waited for.
    EXPECT_TRUE(RelayPeer::waitFor([&] { return host.getRoom().getPlayerCount() == 1; }));
}

TEST(Leaving, WhoeverIsLedElsewhereIsOutOfTheRoom)
{
    LobbyScreen screen;
    RelayPeer& host = screen.open({ .number = "00001" });
    screen.enterLobby();
    screen.join("Host 00001", host);
    screen.openDeckEditor();
    screen.back(); // the editor closes in the next frame
    // The room goes without a tap on its button and without a dialog, and still has to give up its
    // seat.
    engine::Director::getInstance().popToRootScene();
    screen.settle();
    EXPECT_TRUE(RelayPeer::waitFor([&] { return host.getRoom().getPlayerCount() == 1; }));
}

TEST(Leaving, AHostClosesTheRoomOnlyWhenSure)
{
    LobbyScreen screen;
    screen.enterLobby({ .quest = LobbyScreen::chooseQuest("20001") });
    screen.openRoom();
    RelayPeer& ann = screen.room.addPeer("Ann");
    screen.settle();
    screen.back();
    // The "No" comes first, since a "Yes" ends the room and leaves nothing to refuse.
    EXPECT_TRUE(screen.answer("dialog_confirm_break_multi_room", "No"));
    EXPECT_TRUE(screen.room.game.isInRoom());
    screen.back();
    EXPECT_TRUE(screen.answer("dialog_confirm_break_multi_room", "Yes"));
    EXPECT_TRUE(isInLobby(screen));
    EXPECT_TRUE(RelayPeer::waitFor([&] { return !ann.received(RoomEvent::BREAK_UP_ROOM).empty(); }));
}

TEST(Leaving, ARoomThatNobodyAnswersInIsGivenUp)
{
    LobbyScreen screen;
    screen.open({ .number = "00001" });
    screen.enterLobby();
    screen.tapText("Host 00001");
    // The host's end stays silent, so only time can end this. The wait has to outlast the guest's
    // patience, or the dialog isn't there yet.
    screen.wait(11);
    EXPECT_TRUE(screen.answer("dialog_failed_join_room"));
    EXPECT_TRUE(isInLobby(screen));
    // The room itself is still open, so it is listed again, unlike one whose host has gone.
    EXPECT_TRUE(screen.shows("Host 00001"));
}
