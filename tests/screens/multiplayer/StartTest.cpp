// From the room into the ride.
#include "desktop/pilot/AutoRider.h"
#include "game/battle/room/events/SharedStart.h"
#include "game/battle/rules/BikeQuest.h"
#include "game/battle/rules/BikeState.h"
#include "game/battle/scene/BikeScene.h"
#include "game/screens/quest/MainStoryManager.h"
#include "game/userdata/UserData.h"
#include "game/userdata/clock/Time.h"
#include "game/userdata/player/UserInfoDAO.h"
#include "tests/support/HeldAnswer.h"
#include "tests/support/LobbyScreen.h"
#include "tests/support/Rider.h"

using namespace korvan;
using support::LobbyScreen;
using support::RelayPeer;
using support::Rider;

namespace {

// Tells that the battle scene exists, not that it is ready to be played. For that, beginsToFight()
// has to follow.
bool rides(LobbyScreen& screen)
{
    return screen.waitUntil([] { return BikeScene::getRunning() != nullptr; });
}

// Lets an automatic rider play until the scene is idle. The condition uses the running scene
// without a null check, so call this only after rides() has succeeded.
bool beginsToFight(LobbyScreen& screen)
{
    desktop::AutoRider rider(screen);
    return rider.rideUntil([] { return BikeScene::getRunning()->getSceneState() == BikeSceneState::Idle; }, 60);
}

}

// The guest's two flags are tried apart: not ready is refused, ready but still organizing is
// refused too, and only ready with the organizing ended lets the host start.
TEST(RoomStart, TheHostWaitsForEverybodyToBeReadyAndThenAllRide)
{
    LobbyScreen screen;
    const Rider ann(screen.server);
    screen.enterLobby({ .quest = LobbyScreen::chooseQuest("20001") });
    screen.openRoom();
    RelayPeer& peer = screen.room.addPeer(ann.id);
    screen.settle();

    // The event passes through the room before the screen can show its effect, so the two settle
    // in that order. Checking earlier could still find the old state.
    const auto hear = [&](RoomEvent event, std::string_view key, bool value) {
        peer.send(event, { { key, value } });
        screen.room.settle();
        screen.settle();
    };
    // Both halves count: the warning has to appear, and no start request may have reached the
    // server, since a request sent in spite of the warning would already begin the quest there.
    const auto isRefused = [&] {
        screen.tapText("Start");
        return screen.answer("dialog_warning_not_ready_member") && screen.server.arrivals("multi/quest/start").empty();
    };
    EXPECT_TRUE(isRefused());
    hear(RoomEvent::READY_FOR_ROOM, RoomKeys::pRoomIsReady, true);
    hear(RoomEvent::ORGANIZATION_FOR_ROOM, RoomKeys::pRoomIsOrganization, true);
    EXPECT_TRUE(isRefused()) << "who still changes the deck would ride with the old one";

    hear(RoomEvent::ORGANIZATION_FOR_ROOM, RoomKeys::pRoomIsOrganization, false);
    EXPECT_TRUE(screen.shows("Ready to ride"));
    screen.tapText("Start");
    EXPECT_TRUE(rides(screen));
    // The two refused taps sent nothing, so the single request counted here belongs to the last
    // tap.
    EXPECT_EQ(screen.server.arrivals("multi/quest/start").size(), 1u);
    // The guest hears of the start through the relay, which may be later than the host's own scene
    // change. The ASSERT also guards the front() below, which must not be called on an empty list.
    ASSERT_TRUE(RelayPeer::waitFor([&] { return !peer.received(RoomEvent::START_QUEST).empty(); }));
    const auto start = SharedStart::read(peer.received(RoomEvent::START_QUEST).front());
    EXPECT_TRUE(json_object_get(start.response.get(), ann.id.c_str())) << "the guest's part is in the answer";
}

TEST(RoomStart, AGuestRidesWhenTheHostSaysSoAndOnWhenTheHostIsLostMeanwhile)
{
    // Each pass builds its own screen, server and host, so the pass that loses the host starts
    // from nothing the first one left behind.
    for (const bool losesHost : { false, true }) {
        LobbyScreen screen;
        const Rider host(screen.server, "veteran");
        RelayPeer& peer = screen.open({ .number = "00001" });
        screen.enterLobby();
        screen.join("Host 00001", peer);
        screen.tapText("Ready!");
        screen.settle();

        const std::string ownId = UserData::getInstance()->getID();
        SharedStart start{ "2", "2", "2001", "20001", "s", -1, { ownId } };
        // The host here is no second game but a rider who sends the request directly. The test
        // then does the rest of the host's part by hand: it puts the server's answer into the
        // start event and sends that to the guest.
        const auto answer = host.call("multi/quest/start",
            json::object({ { "quest_id", "20001" }, { "qsid", "s" }, { "difficulty", -1 },
                { "guest_user_ids", json::array({ ownId }) } }));
        ASSERT_EQ(answer.getErrorCode(), 0);
        start.response = json::deepCopy(answer.get());
        peer.send(RoomEvent::START_QUEST, start.write());
        if (losesHost) {
            // The loss has to fall between the arrival of the start and the ride. Without this
            // wait the host could be gone before the guest had taken in the event, which would be
            // another case.
            ASSERT_TRUE(screen.waitUntil([&] { return screen.room.game.getState() == PhotonState::QUEST_STARTING; }));
            peer.client.disconnect();
        }
        ASSERT_TRUE(rides(screen));
        if (losesHost)
            EXPECT_TRUE(beginsToFight(screen));
    }
}

// The host's answer need not name anything of the guest's player.
TEST(RoomStart, AGuestRidesOnTheLastSignatureAndForTheMissionsOfThisMoment)
{
    LobbyScreen screen;
    const Rider host(screen.server, "veteran");
    auto* player = UserData::getInstance();
    // Plants two values that can be told apart later: the signature "last" has to survive the
    // start, while the start time "1" has to be replaced.
    player->changeRow(UserData::TYPE_INFO, UserInfoDAO::ID_USER_INFO, [](json_t* info) {
        json::set(info, UserInfoDAO::KEY_QUEST_REWARD_SIGNATURE, "last");
        json::set(info, UserInfoDAO::KEY_LAST_QUEST_STARTED_AT, "1");
    });
    RelayPeer& peer = screen.open({ .number = "00001" });
    screen.enterLobby();
    screen.join("Host 00001", peer);
    screen.tapText("Ready!");
    screen.settle();

    SharedStart start{ "2", "2", "2001", "20001", "s", -1, { player->getID() } };
    const auto answer = host.call("multi/quest/start",
        json::object({ { "quest_id", "20001" }, { "qsid", "s" }, { "difficulty", -1 },
            { "guest_user_ids", json::array({ player->getID() }) } }));
    start.response = json::deepCopy(answer.get());
    // Takes the player's own row out of their part of the answer and leaves the rest, so that
    // neither the signature nor the time can come from the host.
    json_object_del(json_object_get(start.response.get(), player->getID().c_str()), "user_info");
    peer.send(RoomEvent::START_QUEST, start.write());
    ASSERT_TRUE(rides(screen));
    EXPECT_EQ(player->getQuestRewardSignature(), "last");
    // The planted 1 lies far outside the 60 allowed on either side of now, so this fails if the
    // old time was kept.
    EXPECT_NEAR(player->getLastQuestStartedAt(), Time::now(), 60);
}

TEST(RoomStart, WhoeverIsLostWhileTheQuestLoadsTheRideBegins)
{
    // Lambdas without captures turn into plain function pointers, so both losses fit one table.
    // Each is given the screen and the guest and uses the one it needs: the first drops the guest,
    // the second the player's own relay.
    void (*const LOSSES[])(LobbyScreen&, RelayPeer&) = {
        [](LobbyScreen&, RelayPeer& guest) { guest.client.disconnect(); },
        [](LobbyScreen& screen, RelayPeer&) { screen.room.loseRelay(); },
    };
    for (const auto lose : LOSSES) {
        LobbyScreen screen;
        const Rider ann(screen.server);
        screen.enterLobby({ .quest = LobbyScreen::chooseQuest("20001") });
        screen.openRoom();
        RelayPeer& guest = screen.room.addPeer(ann.id);
        guest.send(RoomEvent::READY_FOR_ROOM, { { RoomKeys::pRoomIsReady, true } });
        screen.room.settle();
        screen.settle();
        screen.tapText("Start");
        // Lost before this state, the room would merely change while everybody still waits in it.
        // The loss is meant to hit a quest that is already starting.
        ASSERT_TRUE(screen.waitUntil([&] { return screen.room.game.getState() == PhotonState::QUEST_STARTING; }));
        lose(screen, guest);

        ASSERT_TRUE(rides(screen));
        EXPECT_TRUE(beginsToFight(screen));
    }
}

TEST(RoomStart, AHostWhoLosesTheRoomAfterPayingRidesAlone)
{
    LobbyScreen screen;
    screen.enterLobby({ .quest = LobbyScreen::chooseQuest("20001") });
    screen.openRoom();
    // Keeps back the server's answer to the start. The order below matters: the request has
    // arrived, then the relay is lost, then the answer is let go, so the host learns of the loss
    // while the start is still open.
    support::HeldAnswer start(screen.server, "multi/quest/start");
    screen.tapText("Start");
    ASSERT_TRUE(screen.waitUntil([&] { return start.isAsked(); }));
    screen.room.loseRelay();
    // Gives the game time to notice the lost relay before the answer comes in.
    screen.wait(1);
    start.letGo();
    ASSERT_TRUE(rides(screen));
    EXPECT_TRUE(beginsToFight(screen));
}

TEST(RoomStart, ARideFromTheMapLeadsBackToItsPlaceThere)
{
    LobbyScreen screen;
    auto* story = MainStoryManager::getInstance();
    // A section other than the quest's own is selected first, so the "102" expected after the
    // start must have been set on the way into the ride.
    story->setSelectSectionId("101");
    screen.enterLobby({ .quest = LobbyScreen::chooseQuest("10202") });
    screen.openRoom();
    screen.tapText("Start");
    ASSERT_TRUE(rides(screen));
    EXPECT_EQ(story->getSelectSectionId(), "102");
    EXPECT_EQ(BikeState::getInstance()->getQuest()->getBeforeQuestBookStatus(), QuestBook::STATUS_CLEARED)
        << "a loss would count as the first";
}

TEST(RoomStart, ARefusedStartLeadsHomeAlsoWhenItsErrorIsClosedByTheBackKey)
{
    LobbyScreen screen;
    screen.enterLobby({ .quest = LobbyScreen::chooseQuest("20001") });
    screen.openRoom();
    // The error is scripted before the tap, so the room is open and intact when the start is
    // refused.
    screen.server.script("multi/quest/start", support::fault::error(10380103));
    screen.tapText("Start");
    screen.settle();
    // The room is left already while the error is showing. Closing the error with the back key
    // then has to lead home just as its button would.
    EXPECT_FALSE(screen.room.game.isInRoom());
    screen.back();
    screen.settle();
    EXPECT_EQ(screen.trail, "returnToHome");
}
