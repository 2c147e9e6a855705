#include "game/master/story/SectionMaster.h"
#include "game/screens/events/InvasionSectionMenuLayer.h"
#include "game/userdata/settings/UserSettings.h"
#include "tests/support/LobbyScreen.h"

using namespace korvan;
using support::LobbyScreen;
using support::RelayPeer;

TEST(Room, AHostOpensOneAndSeesWhoComes)
{
    for (auto display : { support::NORMAL_DISPLAY, support::WIDE_DISPLAY }) {
        LobbyScreen screen(display);
        screen.enterLobby();
        screen.tapText("Open a room");
        screen.settle();
        screen.tapText("Special quests");
        screen.settle();
        screen.tap(engine::Point{ display.width - 268, 445 }); // the first section
        screen.settle();
        screen.tapText("The Lantern Market");
        screen.settle();
        screen.savePicture("room-settings");
        screen.tapText("Call for riders");
        ASSERT_TRUE(screen.waitForText("Leave"));
        screen.settle();
        screen.savePicture("room-alone");

        RelayPeer& ann = screen.room.addPeer("Ann", { "21", "6", "7", "8", "9" });
        screen.settle();
        screen.savePicture("room-host");
        ann.send(RoomEvent::STAMP_ON_ROOM, { { RoomKeys::_pStampIdKey, "1" } });
        screen.room.settle();
        screen.tap(engine::Point{ (display.width - 1136) / 2 + 60, 48 }); // the tray's button
        screen.wait(0.5f);
        screen.savePicture("room-stamps");
        screen.tap(engine::Point{ (display.width - 1136) / 2 + 164, 142 }); // the first one, which lies over a button
        screen.settle();
        ASSERT_TRUE(RelayPeer::waitFor([&] { return !ann.received(RoomEvent::STAMP_ON_ROOM).empty(); }));
        EXPECT_TRUE(screen.shows("Leave"));
    }
}

TEST(Room, OffersTheInvasionsThatCanBeRiddenTogether)
{
    LobbyScreen screen;
    UserSettings::setReadInvasionTutorialNovel("t_kourin_00");
    screen.enterLobby();
    screen.tapText("Open a room");
    screen.settle();
    screen.tapText("Invasions");
    screen.settle();
    const auto* invasions = screen.findFront<InvasionSectionMenuLayer>();
    ASSERT_TRUE(invasions);
    ASSERT_EQ(invasions->getSections().size(), 1u);
    EXPECT_EQ(invasions->getSections().front()->getName(), "The Fleet in the Fog");
}

TEST(Room, AGuestJoins)
{
    LobbyScreen screen;
    RelayPeer& host = screen.open({ .number = "00001" });
    screen.enterLobby();
    screen.join("Host 00001", host);
    screen.savePicture("room-guest");
    screen.tapText("Ready!");
    screen.settle();
    screen.savePicture("room-guest-ready");
}
