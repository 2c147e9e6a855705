// Damage that a guest reports must reach the room once, whoever is its master by then.
#include "game/battle/room/PhotonManager.h"
#include "tests/battle/rules/ArenaTest.h"
#include "tests/support/Masters.h"
#include "tests/support/SharedRoom.h"
#include "tests/support/Stage.h"

namespace {

using namespace korvan;
using testing::IsEmpty;

// Follows the damage and heal reports of a multiplayer run while they wait for confirmation and
// the room's master changes. A test puts reports into the queues of state, joins a room as a guest
// and lets resend() go over the queues. What the peers received and what is still queued shows
// whether a report went out once.
struct RoomReports : ArenaTest {
    RoomReports()
    {
        support::Masters::loadSample();
        start({ .isMultiplay = true });
    }

    void resend()
    {
        state.updateSentDamageRequest();
        state.updateSentHealRequest();
        room.settle();
    }

    void dismiss(support::RelayPeer& master)
    {
        // Read before the disconnect, because the wait needs the old number to see that somebody
        // else has taken over.
        const int number = master.getNumber();
        master.client.disconnect();
        ASSERT_TRUE(room.waitUntil([&] { return room.game.getCurrentRoomMasterNr() != number; }));
    }

    support::Stage stage;
    support::SharedRoom room;
};

TEST_F(RoomReports, AGuestWhoBecomesMasterAppliesWhatWasNotConfirmedOnce)
{
    auto& host = room.joinAsGuest();
    auto& ann = room.addPeer("Ann");
    room.game.setState(PhotonState::QUEST_STARTING); // before that, a room closes with its host
    state.removeSentDamageRequestFront();
    for (int damage : { 10, 20 })
        state.reportDamageToRoom({ .damage = damage });
    state.reportHealToRoom(5);
    resend();
    EXPECT_EQ(host.received(RoomEvent::DAMAGE_REQUEST).size(), 2u);
    state.removeSentDamageRequestFront();
    EXPECT_EQ(state.getSentDamageRequestQueue().at(0)->damage, 20);

    dismiss(host);
    // The unconfirmed 20 now goes out as DAMAGE instead of a request; the second round finds both
    // queues empty.
    resend();
    resend();
    EXPECT_EQ(ann.received(RoomEvent::DAMAGE).size(), 1u);
    EXPECT_EQ(ann.received(RoomEvent::HEAL).size(), 1u);
    EXPECT_THAT(state.getSentDamageRequestQueue(), IsEmpty());
    EXPECT_THAT(state.getSentHealRequestQueue(), IsEmpty());
}

TEST_F(RoomReports, OneThatWentToAnEarlierMasterGoesToTheNewOneOnce)
{
    state.pushSentDamageRequest(std::make_shared<SentDamageInfo>(SentDamageInfo{ .damage = 10, .roomMasterNr = 9 }));
    state.updateSentDamageRequest(); // outside a room it waits

    auto& host = room.joinAsGuest();
    resend();
    resend();
    EXPECT_EQ(host.received(RoomEvent::DAMAGE_REQUEST).size(), 1u);
    // It stays queued without a confirmation, yet the second round did not send it to the same
    // master again.
    EXPECT_EQ(state.getSentDamageRequestQueue().size(), 1u);
}

}
