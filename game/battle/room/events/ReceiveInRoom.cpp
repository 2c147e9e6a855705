/*
 * Handles what a member of a room hears about the others: who they are, whether they are ready,
 * their stamps, and the master closing the room or starting the quest. The handlers keep the
 * records of the remote players up to date and then tell the screen through callbacks that may be
 * unset. They lean on the rules in RoomEvent.cpp, which decide whether the sender's record may be
 * null and which keys the payload must have.
 */
#include "game/battle/room/PhotonListener.h"

#include "game/Openers.h"
#include "game/base/callIfSet.h"
#include "game/battle/room/RoomConnection.h"
#include "game/battle/room/events/SharedStart.h"
#include "game/battle/room/events/userDataPayload.h"
#include "game/master/rooms/StampMaster.h"
#include "game/userdata/UserData.h"

namespace korvan {

namespace {
constexpr size_t MOST_REMOTE_PLAYERS = 2;
constexpr int CREATOR_NR = 1;
}

void PhotonListener::onUserDataReceived(const ReceivedEvent& event)
{
    // The limit holds only for strangers: with two records held, a third player is ignored, while
    // new data from either of the two still gets through.
    if (manager.getIsRaid() || (!event.sender && manager.getRemotePlayers().size() >= MOST_REMOTE_PLAYERS))
        return;

    const auto player = userDataPayload::read(event.senderNr, event.payload);
    if (event.sender) {
        // A battle waits for these two, and neither is ever told again.
        player->readyForBattleCount = event.sender->readyForBattleCount;
        player->isQuestEndReceived = event.sender->isQuestEndReceived;
        manager.updateRemotePlayer(player);
        PhotonManager::logger(BikeLogTag::RECEIVED_USER_INFO, event.payload);
    } else {
        manager.pushRemotePlayer(player);
        // Photon numbers players from 1 in order of joining, so 1 is the room's creator. Their
        // first data completes the join; later data takes the branch above and cannot complete it
        // twice.
        if (event.senderNr == CREATOR_NR)
            completeJoin();
        event.log();
    }
    callIfSet(manager.callbacks.onRoomMemberChanged);
}

void PhotonListener::onBreakUpRoomReceived(const ReceivedEvent& event)
{
    event.log();
    const PhotonState state = manager.getState();
    // No screen of a run hears that a room has closed, and the run would wait for ever for those who were in it.
    if (state == PhotonState::QUEST_STARTING || state == PhotonState::IN_BATTLE)
        manager.errorReturn(TopInfoType::CONNECTION_ERROR);
    else
        closeRoom();
}

void PhotonListener::onStartQuestReceived(const ReceivedEvent& event)
{
    // The raid test comes first so that a raid leaves the flag alone. The exchange sets it even if
    // this start is refused below, so a second start is ignored whatever became of the first.
    if (manager.getIsRaid() || std::exchange(connection.hasQuestStarted, true))
        return;

    const SharedStart start = SharedStart::read(event.payload);
    // The master started with other guests, so this player has no place in the run.
    if (std::ranges::count(start.guestUserIds, UserData::getInstance()->getID()) == 0)
        return closeRoom();

    event.log();
    // handTo passes on the rows it looks up without testing them, so isPlayable has to come first.
    if (start.isPlayable())
        return start.handTo(manager.callbacks);

    manager.leaveRoom();
    manager.dissConnect();
    openers::showRoomFailure("dialog_error_return_home");
}

void PhotonListener::onReadyForRoomReceived(const ReceivedEvent& event)
{
    event.log();
    // The sender needs no null test here, because the rule for this event is KNOWN.
    event.sender->isReadyOnRoom = event.payload.getBool(pRoomIsReady);
    callIfSet(manager.callbacks.onRoomMemberChanged);
}

void PhotonListener::onOrganizationForRoomReceived(const ReceivedEvent& event)
{
    event.log();
    event.sender->isOrganizationOnRoom = event.payload.getBool(pRoomIsOrganization);
    callIfSet(manager.callbacks.onRoomMemberChanged);
}

void PhotonListener::onRoomPublic(const ReceivedEvent& event)
{
    callIfSet(manager.callbacks.onRoomPublicChanged);
    event.log();
}

void PhotonListener::showStamp(const ReceivedEvent& event, const PhotonManagerCallbacks::StampCallback& show)
{
    const std::string& stampId = event.payload.getText(_pStampIdKey);
    // The stamp rules are ANY and require no keys, so both the sender and the id are tested here.
    // A stamp that fails is not shown but is still logged.
    if (event.sender && StampMaster::get(stampId))
        callIfSet(show, stampId, event.sender->playerIndex, event.senderNr);
    event.log();
}

}
