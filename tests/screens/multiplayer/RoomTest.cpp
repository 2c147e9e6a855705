/*
 * Follows a room from its opening to the start of the ride: who is seated, what they see, which
 * decks they may bring and what the others are told. LobbyScreen plays the player's own side. A
 * foreign host is put up with open() before the lobby is entered, while guests come with
 * room.addPeer() once the player is in a room. What a peer has received shows what went over the
 * relay, so the tests let the room settle or wait before they look.
 */
#include "game/assets/AssetPreloader.h"
#include "game/battle/scene/BikeLoadingScene.h"
#include "game/master/owned/Unit2.h"
#include "game/master/skills/SkillMaster.h"
#include "game/master/story/SectionMaster.h"
#include "game/platform/sound/BgmEngine.h"
#include "game/screens/events/InvasionSectionMenuLayer.h"
#include "game/ui/thumbnails/UnitNode.h"
#include "game/userdata/UserData.h"
#include "game/userdata/decks/Deck.h"
#include "game/userdata/settings/UserSettings.h"
#include "server/game/quests/QuestBooks.h"
#include "tests/support/Ears.h"
#include "tests/support/Game.h"
#include "tests/support/GameCalls.h"
#include "tests/support/LobbyScreen.h"
#include "tests/support/Masters.h"
#include "tests/support/Rider.h"

using namespace korvan;
using support::LobbyScreen;
using support::RelayPeer;
using support::Rider;

TEST(Room, AHostOpensOneAndSeesWhoComes)
{
    for (auto display : { support::NORMAL_DISPLAY, support::WIDE_DISPLAY }) {
        LobbyScreen screen(display);
        screen.enterLobby();
        screen.tapText("Open a room");
        screen.settle();
        screen.tapText("Special quests");
        screen.settle();
        // Measured from the right edge: on a display 1136 wide, x is 1136 - 268 = 868.
        screen.tap(engine::Point{ display.width - 268, 445 }); // the first section
        screen.settle();
        screen.tapText("The Lantern Market");
        screen.settle();
        screen.savePicture("room-settings");
        screen.tapText("Call for riders");
        ASSERT_TRUE(screen.waitForText("Leave"));
        // The menus under the new room close within these steps, so the sounds are asked for only
        // after them.
        screen.step(2);
        EXPECT_THAT(support::Ears::hear(), testing::Not(testing::HasSubstr("cancel"))) << "the menus close with it";
        screen.settle();
        screen.savePicture("room-alone");

        RelayPeer& ann = screen.room.addPeer("Ann", { "21", "6", "7", "8", "9" });
        screen.settle();
        screen.savePicture("room-host");
        ann.send(RoomEvent::STAMP_ON_ROOM, { { RoomKeys::_pStampIdKey, "1" } });
        screen.room.settle();
        // The room's content is 1136 wide and centred, so half of what a display has beyond that
        // is added: at 1386 it is 125, and x becomes 185.
        screen.tap(engine::Point{ (display.width - 1136) / 2 + 60, 48 }); // the tray's button
        screen.wait(0.5f);
        screen.savePicture("room-stamps");
        screen.tap(engine::Point{ (display.width - 1136) / 2 + 164, 142 }); // the first one, which lies over a button
        screen.settle();
        ASSERT_TRUE(RelayPeer::waitFor([&] { return !ann.received(RoomEvent::STAMP_ON_ROOM).empty(); }));
        // The room is still there, so the tap went to the stamp and not through it to what lies
        // below.
        EXPECT_TRUE(screen.shows("Leave"));
    }
}

// Else everybody waits at the start for whoever lacks most.
TEST(Room, FetchesItsRideWhileTheRidersComeTogether)
{
    // Declared before the screen, because the builder below holds a reference to it. Locals go in
    // reverse order, so it outlives the screen.
    AssetNames fetched;
    LobbyScreen screen;
    // The names go into fetched instead of the list that the preloader hands over, so the test can
    // see what the room asks for.
    AssetPreloader::setQuestBuilder(
        [&](AssetNames&, const std::string& questId) { BikeLoadingScene::getPickedQuestAssets(fetched, questId); });
    RelayPeer& host = screen.open({ .number = "00001" });
    screen.enterLobby();
    // The lobby alone asks for nothing yet; only with the room is it known which quest will be
    // ridden.
    EXPECT_TRUE(fetched.empty());
    screen.join("Host 00001", host);
    EXPECT_TRUE(std::ranges::any_of(fetched, [](const auto& name) { return name.starts_with("bike/qav/Multi/"); }));
}

// As the game runs it: the room only has the files that it has fetched, and the log tells of any other.
TEST(Room, TellsOfALeadersMultiSkill)
{
    constexpr char LEADER[] = "21";
    constexpr int ABOUT_SKILL = 19;
    support::Game game;
    game.server.startAs("veteran");
    ASSERT_TRUE(game.reachHome());
    const UserData* player = UserData::getInstance();
    const auto units = player->getUnitBox();
    const auto leader = std::ranges::find(units, LEADER, &Unit2::getUnitMasterId);
    ASSERT_NE(leader, units.end());
    // Changes the leader in the server's rows only. The client has the old one until user_data is
    // called again, which therefore has to come before the room opens.
    Rider::withId(game.server, player->getID()).act([&](server::Call& call) {
        call.player.row("deck_box").object("deck1").set("leader", (*leader)->getID());
    });
    support::call("user_data");
    UserSettings::setReadMultiPlayLobbyTutorialNovel("t_multi_roomselect_00");

    MultiplayMatchingScene::openRoom(LobbyScreen::chooseQuest("20001"), "1", true);
    ASSERT_TRUE(game.waitForText("Leave"));
    // The button may be missing or be there but hidden, so both are asked; the null check has to
    // come first.
    const auto hasSeatedLeader = [&] {
        const engine::Node* button = game.find({ ABOUT_SKILL });
        return button && button->isVisibleInTree();
    };
    ASSERT_TRUE(game.waitUntil(hasSeatedLeader));
    game.settle();
    game.press(game.centerOf(*game.find({ ABOUT_SKILL })));
    game.wait(0.5f);
    game.savePicture("room-multi-skill");
    EXPECT_TRUE(game.shows((*leader)->getUnitMaster()->getMultiSkillMaster()->getName()));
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
    // Exactly one section: the invasions that can't be ridden together are left out here.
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

// The button that takes it back lies under the finger.
TEST(Room, ADoubleTapLeavesAGuestReady)
{
    LobbyScreen screen;
    RelayPeer& host = screen.open({ .number = "00001" });
    screen.enterLobby();
    screen.join("Host 00001", host);
    // Kept as a point, because after the first tap the button has another text and couldn't be
    // found by the old one for the second.
    const engine::Point button = screen.centerOf(*screen.findText("Ready!"));
    screen.tap(button);
    screen.tap(button);
    EXPECT_TRUE(screen.room.game.getIsReadyOnRoom());
    screen.tapText("Wait, not yet"); // once that can't be a double tap any more
    EXPECT_FALSE(screen.room.game.getIsReadyOnRoom());
}

// But nobody lends a unit in a room, so a rule about that one can't be broken.
TEST(Room, HoldsDecksToTheRulesOfTheQuest)
{
    // Writes rule 3 anew with another number, so the same deck can first break the rule and later
    // keep it.
    const auto allowUnits = [](int count) {
        support::Masters::put(
            "deck_rule", fmt::format(R"([{{ "id": "3", "deck_rule_type": "8", "deck_rule_values": [{}] }}])", count));
    };
    for (const bool isHost : { false, true }) {
        LobbyScreen screen;
        support::Masters::put("quest", R"([{ "id": "20001", "deck_rule_compound_master_id": "1" }])");
        // The quest names compound 1, which names rules 3 and 5. Only rule 3 is changed by this
        // test; rule 5 stays in force throughout and must not stop the ride at the end.
        support::Masters::put("deck_rule_compound",
            R"([{ "id": "1", "deck_rule_master_ids": ["3", "5"], "description": "Travel light." }])");
        allowUnits(1);
        if (isHost) {
            screen.enterLobby({ .quest = LobbyScreen::chooseQuest("20001") });
            screen.openRoom();
        } else {
            RelayPeer& host = screen.open({ .number = "00001" });
            screen.enterLobby();
            screen.join("Host 00001", host);
        }
        screen.tapText(isHost ? "Start" : "Ready!");
        screen.wait(0.5f);
        screen.savePicture("room-deck-rule");
        EXPECT_TRUE(screen.answer("Travel light."));
        // A host counts as ready from the start, so true is right for them even though the ride
        // was refused. For a guest the flag has to stay false.
        EXPECT_EQ(screen.room.game.getIsReadyOnRoom(), isHost);
        // The deck is refused on the client: no call to start has reached the server.
        EXPECT_TRUE(screen.server.arrivals("multi/quest/start").empty());
        screen.openDeckEditor();
        EXPECT_TRUE(screen.findFront([](engine::Node& node) {
            const auto* unit = dynamic_cast<UnitNode*>(&node);
            return unit && unit->penetrationSpriteIsVisible();
        })) << "the editor shows what breaks it";
        screen.back();
        ASSERT_TRUE(screen.waitForText("Leave"));

        // Put while the room is open, so the next tap has to look at the rule as it is now.
        allowUnits(5);
        screen.tapText(isHost ? "Start" : "Ready!");
        // Success shows in different places: a host's start arrives at the server, while a guest
        // only becomes ready.
        EXPECT_TRUE(screen.waitUntil([&] {
            return isHost ? !screen.server.arrivals("multi/quest/start").empty() : screen.room.game.getIsReadyOnRoom();
        }));
    }
}

TEST(Room, ShowsEverybodyThePartyThatTheQuestLends)
{
    LobbyScreen screen;
    // The party is JSON inside a JSON string, hence the escaped quotes. It has a single unit and a
    // single artifact.
    support::Masters::put("quest", R"([{ "id": "20001", "specific_deck":
        "{\"units\":[{\"unit_master_id\":\"90\",\"level\":5,\"skill_level\":1}],\"artifacts\":[\"4\"]}" }])");
    screen.enterLobby({ .quest = LobbyScreen::chooseQuest("20001") });
    screen.openRoom();
    RelayPeer& ann = screen.room.addPeer("Ann", { "90" });
    screen.settle();
    screen.savePicture("room-lent-party");
    EXPECT_FALSE(screen.shows("Edit decks")) << "it would change nothing";

    screen.room.settle();
    ASSERT_FALSE(ann.received(RoomEvent::USER_DATA).empty());
    // The last message counts, since a rider may tell about themselves more than once.
    const relay::Hashtable told = ann.received(RoomEvent::USER_DATA).back();
    // Ann hears of the lent unit 90 and not of the player's own deck. The next place is told as
    // empty, so nothing of that deck fills it up.
    EXPECT_EQ(told.getText("unit_master_0"), "90");
    EXPECT_EQ(told.getText("unit_master_1"), "");
    EXPECT_EQ(told.getText("af_master_0"), "4");
}

TEST(Room, HasItsMusicAgainAfterALookAtTheDeck)
{
    LobbyScreen screen;
    RelayPeer& host = screen.open({ .number = "00001" });
    screen.enterLobby();
    const std::string music = BgmEngine::getInstance()->getCurrentPlaying();
    // Guards the comparison at the end, which two empty names would pass as well.
    EXPECT_NE(music, "");
    screen.join("Host 00001", host);
    screen.openDeckEditor();
    screen.back();
    ASSERT_TRUE(screen.waitForText("Leave"));
    screen.settle();
    EXPECT_EQ(BgmEngine::getInstance()->getCurrentPlaying(), music);
}

TEST(Room, HoldsAgainstAFourthRider)
{
    LobbyScreen screen;
    // Four seats let Bob in as far as the relay goes: host, player and Ann are three, and he is
    // the fourth. So it is the game that has to leave him out, even when he sends a stamp.
    RelayPeer& host = screen.open({ .number = "00001", .seats = 4 });
    screen.enterLobby();
    screen.join("Host 00001", host);
    screen.room.addPeer("Ann");
    screen.room.addPeer("Bob").send(RoomEvent::STAMP_ON_ROOM, { { RoomKeys::_pStampIdKey, "1" } });
    screen.settle();
    EXPECT_TRUE(screen.shows("Ann"));
    EXPECT_FALSE(screen.shows("Bob"));
}

TEST(Room, ARiderTakesTheDeckOfTheLastTime)
{
    const std::string questId = "430201";
    for (const bool hasRidden : { false, true }) {
        LobbyScreen screen;
        const Rider me = Rider::withId(screen.server, UserData::getInstance()->getID());
        me.act([&](server::Call& call) { server::openQuest(call, questId); });
        if (hasRidden) {
            // A ride with deck2 makes that the deck of the last time.
            const auto start = json::object({ { "quest_id", questId }, { "qsid", "last" }, { "difficulty", 1 },
                { "deck_id", "deck2" }, { "guest_user_ids", json::array() } });
            ASSERT_EQ(me.call("multi/quest/start", start).getErrorCode(), 0);
            // Puts the current deck back to deck1. Otherwise the last deck would be the current
            // one already, and taking it would change nothing.
            me.act([](server::Call& call) { call.player.info().set("current_deck_id", "deck1"); });
        }
        support::call("user_data");
        screen.device.update("quest_book", fmt::format(R"([{{ "a": "cleared", "b": "{}" }}])", questId));
        screen.enterLobby({ .quest = LobbyScreen::chooseQuest(questId) });
        screen.openRoom();
        RelayPeer& ann = screen.room.addPeer("Ann");
        screen.settle();

        const auto getLeader = [] {
            return UserData::getInstance()->getCurrentDeck().getUnit(Deck::LEADER)->getUnitMasterId();
        };
        const std::string before = getLeader();
        screen.tapText("Last deck");
        screen.settle();
        screen.savePicture(hasRidden ? "room-last-deck" : "room-no-last-deck");
        screen.room.settle();
        EXPECT_EQ(ann.received(RoomEvent::ORGANIZATION_FOR_ROOM).size(), 1u);
        // Counted while the question is still open, since Ann has heard of the player before. One
        // more has to follow the answer, whether it took a deck or only closed the notice.
        const size_t heard = ann.received(RoomEvent::USER_DATA).size();
        EXPECT_TRUE(screen.tapText(hasRidden ? "Yes" : "OK"));
        screen.settle();
        screen.room.settle();
        EXPECT_EQ(ann.received(RoomEvent::USER_DATA).size(), heard + 1);
        EXPECT_EQ(screen.room.game.getState(), PhotonState::IN_ROOM);
        // The leader changes exactly when there was a ride to take the deck from. This relies on
        // deck1 and deck2 having different leaders.
        EXPECT_EQ(getLeader() != before, hasRidden);
    }
}
