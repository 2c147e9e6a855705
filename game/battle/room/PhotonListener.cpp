/*
 * Carries the relay's answers and events into the manager's state and the callbacks that wait for
 * them. Answers finish the operations that the manager left pending in the connection. Peers'
 * events pass through `customEventAction`, which finds their rule, checks them with `admits` and
 * then calls the handler. An ordinary join spans both paths: `joinRoomReturn` starts a timer, and
 * the creator's user data ends the wait.
 */
#include "game/battle/room/PhotonListener.h"

#include "game/Openers.h"
#include "game/base/callIfSet.h"
#include "game/battle/room/RoomConnection.h"
#include "game/battle/room/events/SharedStart.h"
#include "game/battle/room/events/userDataPayload.h"
#include "game/battle/room/roomLog.h"
#include "game/master/rooms/StampMaster.h"
#include "game/userdata/UserData.h"

namespace korvan {

namespace {
constexpr char REGION[] = "cn";
constexpr char JOIN_TIMER[] = "giveUpJoin";
constexpr float JOIN_PATIENCE_SECONDS = 10;
constexpr size_t MOST_REMOTE_PLAYERS = 2;
constexpr int CREATOR_NR = 1;
}

PhotonListener::PhotonListener(PhotonManager& manager, RoomConnection& connection)
    : PartyReceiver(manager)
    , EnemyReceiver(manager)
    , RaidReceiver(manager)
    , manager(manager)
    , connection(connection)
{
}

void PhotonListener::onAvailableRegions(const std::vector<std::string>&)
{
    connection.client.selectRegion(REGION);
}

void PhotonListener::connectReturn(int errorCode)
{
    if (errorCode == relay::code::OK)
        callIfSet(connection.operation.take().onSuccess);
    else
        manager.dissConnect(); // which reports the failure
}

void PhotonListener::onRoomListUpdate()
{
    // The list is refreshed in every state, but the waiting callback runs only in IDLE. It is
    // cleared before it runs, so it hears of one update and may register itself again.
    if (manager.getIsRaid())
        return;
    manager.updateRoomList();
    if (manager.getState() == PhotonState::IDLE)
        callIfSet(std::exchange(manager.callbacks.onRoomListUpdated, nullptr));
}

void PhotonListener::leaveLobbyReturn()
{
    // A raid only passes through the lobby, and learns of the relay's end as of any other failure.
    if (manager.getIsRaid())
        return;
    callIfSet(manager.callbacks.onDisconnected);
    manager.dissConnect();
}

void PhotonListener::createRoomReturn(int errorCode)
{
    // What is pending decides here, not `getIsRaid`. It must be asked before `take` hands the
    // operation over.
    const bool isForRaid = connection.raidCreation.onSuccess || connection.raidCreation.onFailure;
    const PendingOperation creation = (isForRaid ? connection.raidCreation : connection.operation).take();
    // Somebody else has made the raid's room first. `instead` is the join that `reCreateRaidRoom`
    // prepared, so this isn't reported as a failure.
    if (isForRaid && errorCode == relay::code::ROOM_NAME_TAKEN)
        return callIfSet(creation.instead);
    if (errorCode != relay::code::OK)
        return callIfSet(creation.onFailure);

    // The room's records are set up before `onSuccess`, which may already ask for the offer or the
    // raid score.
    beginRoom();
    if (isForRaid && !manager.existsSelfRaidScore())
        manager.initializeSelfRaidScore();
    if (!manager.getIsRaid())
        manager.setState(PhotonState::IN_ROOM);
    callIfSet(creation.onSuccess);
}

void PhotonListener::joinRoomReturn(int errorCode)
{
    // From here on `errorReturn` must no longer take a failure for that of a raid's join, which it
    // does while this is 1.
    manager.setRaidState(0);
    if (errorCode == relay::code::OK)
        beginRoom();
    if (manager.getIsRaid())
        return endRaidJoin(errorCode);
    if (errorCode != relay::code::OK)
        return callIfSet(connection.operation.take().onFailure);

    // For an ordinary room the join isn't over yet. The operation stays pending until
    // `completeJoin` or `giveUpJoin` ends it.
    manager.setIsReadyOnRoom(false);
    if (!manager.isRoomMaster())
        manager.sendMyUserData();
    // A timer left by an earlier join is dropped, so that the ten seconds count from this one.
    connection.agenda.cancel(JOIN_TIMER);
    connection.agenda.once(JOIN_TIMER, JOIN_PATIENCE_SECONDS, [this] { giveUpJoin(); });
}

// Clears what belonged to the previous room. The offer keeps the properties as they are on entry,
// because members can change those of the room later.
void PhotonListener::beginRoom()
{
    manager.players = {};
    connection.offer = manager.getRoomProperty();
    hasQuestStarted = false;
}

// A missing room has an outcome of its own, the `onNotFound` of `joinRaidRoom`, so the caller can
// tell it from a failed connection.
void PhotonListener::endRaidJoin(int errorCode)
{
    const PendingOperation join = connection.raidJoin.take();
    if (errorCode == relay::code::OK)
        callIfSet(join.onSuccess);
    else
        callIfSet(errorCode == relay::code::NO_SUCH_ROOM ? join.instead : join.onFailure);
}

void PhotonListener::giveUpJoin()
{
    // The wait may have ended in another way by now. Only a join that is still in ENTERING_ROOM is
    // given up.
    if (!manager.isInRoom() || manager.getState() != PhotonState::ENTERING_ROOM)
        return;
    manager.leaveRoom();
    callIfSet(connection.operation.take().onFailure);
}

// The timer and the state are settled before the callbacks, which therefore already see IN_ROOM.
// The joiner's own callback runs ahead of the general `onRoomEntered`.
void PhotonListener::completeJoin()
{
    connection.agenda.cancel(JOIN_TIMER);
    manager.setState(PhotonState::IN_ROOM);
    callIfSet(connection.operation.take().onSuccess);
    callIfSet(manager.callbacks.onRoomEntered);
}

// Every member introduces itself to a newcomer. This is how a guest gets the creator's data,
// without which its join runs out of time.
void PhotonListener::joinRoomEventAction(int playerNr)
{
    if (manager.getIsRaid() || playerNr == manager.getLocalPlayerNr())
        return;
    manager.sendMyUserData();
    roomLog(BikeLogTag::RECEIVED_ROOM_JOIN, std::to_string(playerNr));
}

void PhotonListener::leaveRoomEventAction(int playerNr, bool)
{
    if (manager.getIsRaid())
        return;

    const auto leaver = manager.getRemotePlayer(playerNr);
    const bool isInQuest = manager.getState() == PhotonState::QUEST_STARTING;
    // A player who leaves before sending user data has no record and so no index. The number
    // stands in for it, as the creator has number 1.
    const bool wasHost = leaver ? leaver->playerIndex == 1 : playerNr == 1;
    // Without its host a room closes for everybody, unless the quest is already starting: then the
    // host is treated like any other leaver.
    if (wasHost && !isInQuest) {
        if (leaver && manager.getCurrentRoom()->getIsOpen())
            connection.shutRoom();
        return closeRoom();
    }
    if (!leaver)
        return;

    // The record is still in place during this callback and is removed after it. `leaver` keeps it
    // alive for the last callback below.
    if (isInQuest)
        callIfSet(manager.callbacks.onTopInfo, playerNr, TopInfoType::LEAVE_ROOM);
    manager.removeRemotePlayer(leaver);
    roomLog(BikeLogTag::RECEIVED_ROOM_LEAVE, std::to_string(playerNr));
    callIfSet(manager.callbacks.onRoomMemberLeft, leaver->playerIndex, playerNr);
}

// The screen hears of it first, while the room and the connection still exist. Leaving comes
// before disconnecting because it needs the joined room.
void PhotonListener::closeRoom()
{
    callIfSet(manager.callbacks.onRoomClosed);
    manager.leaveRoom();
    manager.dissConnect();
}

void PhotonListener::warningReturn(int code)
{
    roomLog(BikeLogTag::RELAY_WARNING, std::to_string(code));
}

void PhotonListener::fail(BikeLogTag tag, int code)
{
    roomLog(tag, std::to_string(code));
    manager.errorReturn(TopInfoType::CONNECTION_ERROR);
}

void PhotonListener::customEventAction(int playerNr, unsigned char eventCode, const relay::Object& content)
{
    const RoomEventRule* rule = RoomEventRule::find(eventCode);
    // An unknown code or a payload that isn't a table ends here, before `asTable` is called on it.
    if (!rule || !std::holds_alternative<relay::Hashtable>(content.getValue()))
        return;

    const ReceivedEvent event{ *rule, playerNr, manager.getRemotePlayer(playerNr), content.asTable() };
    if (admits(event))
        (this->*rule->handler)(event);
}

// Checks who may send an event and who may receive it, then whether the payload has all keys that
// the rule asks for. `event.sender` is null for a player without a record. Handlers that use it
// unchecked, such as `onReadyForRoomReceived`, depend on a rule that demands a known sender.
bool PhotonListener::admits(const ReceivedEvent& event) const
{
    using enum RoomEventRule::Route;
    using enum RoomEventRule::Sender;
    const RoomEventRule& rule = event.rule;
    if (rule.route == TO_MASTER && !manager.isRoomMaster())
        return false;
    if (rule.route == FROM_MASTER && event.senderNr != manager.getCurrentRoomMasterNr())
        return false;
    if (!event.sender && (rule.sender == KNOWN || (rule.sender == KNOWN_OUTSIDE_RAIDS && !manager.getIsRaid())))
        return false;
    return std::ranges::all_of(rule.requiredKeys, [&](std::string_view key) { return event.payload.contains(key); });
}

void PhotonListener::onUserDataReceived(const ReceivedEvent& event)
{
    // With two others known the room is full, and a stranger's data is ignored. A known player can
    // still send an update.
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
        // The record is stored first, so the callbacks in `completeJoin` find the creator among
        // the players. Later data from the creator takes the branch above and can't complete the
        // join twice.
        manager.pushRemotePlayer(player);
        if (event.senderNr == CREATOR_NR)
            completeJoin();
        event.log();
    }
    callIfSet(manager.callbacks.onRoomMemberChanged);
}

void PhotonListener::onReadyForRoomReceived(const ReceivedEvent& event)
{
    event.log();
    event.sender->isReadyOnRoom = event.payload.getBool(RoomKeys::pRoomIsReady);
    callIfSet(manager.callbacks.onRoomMemberChanged);
}

void PhotonListener::onOrganizationForRoomReceived(const ReceivedEvent& event)
{
    event.log();
    event.sender->isOrganizationOnRoom = event.payload.getBool(RoomKeys::pRoomIsOrganization);
    callIfSet(manager.callbacks.onRoomMemberChanged);
}

void PhotonListener::onRoomPublic(const ReceivedEvent& event)
{
    callIfSet(manager.callbacks.onRoomPublicChanged);
    event.log();
}

void PhotonListener::onStartQuestReceived(const ReceivedEvent& event)
{
    // Only the first start in a room counts, even if it is turned down below. `beginRoom` allows
    // the next one. In a raid the flag isn't touched.
    if (manager.getIsRaid() || std::exchange(hasQuestStarted, true))
        return;

    const SharedStart start = SharedStart::read(event.payload);
    // A player whose ID isn't on the list has no part in this quest and leaves the room.
    if (std::ranges::count(start.guestUserIds, UserData::getInstance()->getID()) == 0)
        return closeRoom();

    event.log();
    if (start.isPlayable())
        return start.handTo(manager.callbacks);

    manager.leaveRoom();
    manager.dissConnect();
    openers::showRoomFailure("dialog_error_return_home");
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

void PhotonListener::showStamp(const ReceivedEvent& event, const PhotonManagerCallbacks::StampCallback& show)
{
    const std::string& stampId = event.payload.getText(RoomKeys::_pStampIdKey);
    // The stamp appears only if its sender is known and the ID exists in `StampMaster`. The event
    // is logged in either case.
    if (event.sender && StampMaster::get(stampId))
        callIfSet(show, stampId, event.sender->playerIndex, event.senderNr);
    event.log();
}

}
