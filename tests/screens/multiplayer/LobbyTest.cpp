/*
 * Drives the lobby as a player does: looks through its lists, filters them and goes on to open a
 * room. Rooms are put up before the lobby is entered. The first test is there for its pictures,
 * and the filter test is one long chain in which each step relies on how the last one left the
 * switch.
 */
#include "game/screens/multiplayer/lobby/RoomFilters.h"
#include "game/userdata/UserData.h"
#include "game/userdata/clock/Time.h"
#include "tests/support/LobbyScreen.h"

using namespace korvan;
using support::LobbyScreen;

TEST(Lobby, ShowsTheRoomsOfStrangersAndOfFriendsAndHowToOpenOne)
{
    for (auto display : { support::NORMAL_DISPLAY, support::WIDE_DISPLAY }) {
        LobbyScreen screen(display);
        screen.open({ .number = "00001", .messageId = "2", .hasBonus = true });
        screen.open({ .number = "00002", .questId = "20007", .messageId = "5", .riders = 2, .difficulty = 2 });
        screen.open({ .number = "00003", .hostId = "90003", .isPublic = false });
        screen.open({ .number = "00004", .messageId = "3" });
        screen.enterLobby();
        screen.savePicture("lobby");
        screen.tapText("Friends' rooms");
        screen.wait(0.3f);
        screen.savePicture("lobby-friends");
        screen.tapText("Open a room");
        screen.settle();
        screen.savePicture("lobby-quests");
    }
}

TEST(Lobby, FiltersAreKeptAsTheyAreTappedAndChangeTheListOnLeaving)
{
    LobbyScreen screen;
    screen.open({ .number = "00001", .messageId = "2" });
    screen.open({ .number = "00002", .messageId = "3" });
    screen.enterLobby();
    screen.tapText("Filter");
    screen.settle();
    screen.savePicture("filters");
    screen.drag(engine::Point{ 568, 201 }, engine::Point{ 568, 400 });
    screen.settle();
    screen.savePicture("filters-end");
    // Goes back the way of the first drag, so that the switch for the next steps is in view again.
    screen.drag(engine::Point{ 568, 400 }, engine::Point{ 568, 200 });
    screen.settle();
    screen.hold(screen.centerOf(*screen.findText("An easy ride")), 0.6f);
    EXPECT_FALSE(RoomFilters::isActiveMessageFilter()) << "a finger that rests switches nothing";
    // Each tap takes 0.1 seconds and is followed by 0.35, so the second begins about 0.45 after
    // the first. One switches on, the other off; if the second were lost, the filter would stay
    // on.
    for (int tap = 0; tap < 2; ++tap) {
        screen.hold(screen.centerOf(*screen.findText("An easy ride")), 0.1f);
        screen.wait(0.35f);
    }
    EXPECT_FALSE(RoomFilters::isActiveMessageFilter()) << "the second of two quick taps counts too";
    screen.tapText("An easy ride");
    screen.settle();
    screen.back();
    screen.settle();
    // "An easy ride" is message 3, which the second room has. The first has message 2 and drops
    // out.
    EXPECT_TRUE(screen.shows("Host 00002") && !screen.shows("Host 00001"));
    EXPECT_TRUE(screen.shows("Filter is on"));

    screen.tapText("Filter is on");
    screen.settle();
    screen.tapText("Show all");
    screen.settle();
    screen.back();
    screen.settle();
    EXPECT_TRUE(screen.shows("Host 00001"));
}

TEST(Lobby, StaminaComesBackWhileThePlayerWaits)
{
    LobbyScreen screen;
    screen.enterLobby({ .quest = LobbyScreen::chooseQuest("20001") });
    UserData& player = *UserData::getInstance();
    player.setStamina(0);
    // A whole day back, and set after the lobby has opened, so the stamina has to return while the
    // lobby is already on show.
    player.setStaminaUpdatedAt(Time::now() - 24 * 60 * 60);
    screen.wait(0.1f);
    screen.tapText("Open a room");
    screen.settle();
    EXPECT_TRUE(screen.shows("Call for riders")) << "no gem is asked for stamina that has come back";
}
