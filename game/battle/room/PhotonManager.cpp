/*
 * Holds at most one relay connection and services it every frame, which is when the answers
 * arrive. Requests to connect, create or join only store their callbacks in the connection, and
 * `PhotonListener` runs them once the relay has answered. The connection, `state`, `raidState` and
 * `players` together tell how far a session has come. `dissConnect` ends a connection but leaves
 * these records to the `reset` in `updatePhoton`.
 */
#include "game/battle/room/PhotonManager.h"

#include "engine/base/Log.h"
#include "game/Openers.h"
#include "game/base/Deployment.h"
#include "game/base/Random.h"
#include "game/base/StringUtil.h"
#include "game/base/callIfSet.h"
#include "game/battle/room/RoomConnection.h"
#include "game/battle/room/lobby/lobbyProperties.h"
#include "game/battle/room/lobby/orderForLobby.h"
#include "game/battle/room/raid/raidProperties.h"
#include "game/battle/room/roomLog.h"
#include "game/battle/rules/BattleResultManager.h"
#include "game/battle/rules/BikeQuest.h"
#include "game/battle/rules/BikeState.h"
#include "game/userdata/UserData.h"
#include "game/userdata/quests/QuestBook.h"
#include "game/userdata/settings/UserSettings.h"

namespace korvan {

namespace {

constexpr int HIGHEST_ROOM_NUMBER = 99999;
// `getRoomProperty` and `getRoomOffer` return references, so their empty answer has to outlive the
// call.
const relay::Hashtable NO_PROPERTIES;

std::string photonVersionName;

std::string getRelayVersion()
{
    const auto parts = StringUtil::split(photonVersionName, '.');
    return parts.size() < 3 ? photonVersionName : fmt::format("{}.{}.{}", parts[0], parts[1], parts[2]);
}

// Draws until the name isn't in the list: 42 gives "00042", and if that is taken, the next number
// is tried. The list may be behind the relay, which can still refuse the name in
// `createRoomReturn`.
std::string drawRoomName(const std::vector<relay::RoomInfo>& taken)
{
    std::string name;
    do
        name = fmt::format("{:05}", Random::getInstance()->getRandomInt(1, HIGHEST_ROOM_NUMBER));
    while (std::ranges::count(taken, name, &relay::RoomInfo::name) > 0);
    return name;
}

}

PhotonManager* PhotonManager::getInstance()
{
    static auto* instance = new PhotonManager;
    return instance;
}

void PhotonManager::setPhotonVersionName(std::string name)
{
    if (photonVersionName.empty())
        photonVersionName = std::move(name);
}

void PhotonManager::connectToPhotonCloud(Callback onConnected, Callback onFailed)
{
    // This also empties `callbacks`, so a screen has to set its own after this call.
    reset();
    const std::string version = getRelayVersion();
    roomLog(BikeLogTag::MULTI_VERSION, version);

    const Deployment& deployment = Deployment::current();
    // The attempt becomes the manager's connection only if it could start. Otherwise `onFailed`
    // finds the manager unconnected.
    auto attempt = std::make_shared<RoomConnection>(*this, deployment.relayAppId, version);
    if (!attempt->client.connect(deployment.relayHost, UserData::getInstance()->getID())) {
        roomLog(BikeLogTag::RELAY_CONNECT_FAILED, "FAILURE Cloud Server");
        return callIfSet(onFailed);
    }

    roomLog(BikeLogTag::RELAY_CONNECTED);
    connection = std::move(attempt);
    // This only waits for the relay: `connectReturn` runs one of the two callbacks later.
    connection->operation = { std::move(onConnected), std::move(onFailed) };
    connection->client.setAutoJoinLobby(true);
    connection->agenda.everyFrame("updatePhoton", [this](float seconds) { updatePhoton(seconds); });
}

void PhotonManager::updatePhoton(float)
{
    // A callback may reset or connect anew, and the client has to outlive its service.
    const auto serviced = connection;
    if (!serviced)
        return;

    try {
        serviced->client.service();
    } catch (const std::exception& failure) {
        engine::logWarning("The room client gives up: {}", failure.what());
        reset();
        return openers::showRoomFailure("dialog_disconnect_multiplay");
    }
    // Clears away what `dissConnect` has ended. The comparison spares a new connection that a
    // callback made during the service.
    if (connection == serviced && !connection->isConnected)
        reset();
}

// Does nothing on a second call. The flag falls before the callback runs, so a callback that
// disconnects again returns at the check above. An operation still pending is told that it has
// failed.
void PhotonManager::dissConnect()
{
    if (!connection || !connection->isConnected)
        return;

    BattleResultManager::getInstance()->reset();
    connection->client.disconnect();
    connection->isConnected = false;
    roomLog(BikeLogTag::RELAY_DISCONNECTED);
    callIfSet(connection->operation.take().onFailure);
}

// Unlike `dissConnect`, this doesn't run the callbacks of pending operations. `isRaid` and
// `isReadyOnRoom` keep their values.
void PhotonManager::reset()
{
    // The member is null before the client disconnects, so whatever asks the manager meanwhile
    // finds it unconnected.
    if (const auto ended = std::exchange(connection, nullptr)) {
        ended->agenda.cancelAll();
        ended->client.disconnect();
    }
    callbacks = {};
    players = {};
    state = PhotonState::IDLE;
    raidState = 0;
}

void PhotonManager::errorReturn(TopInfoType reason)
{
    // The callbacks below may reset the manager, and this keeps the failed connection alive until
    // the end.
    const auto failed = connection;
    // While a raid's room is being joined, only the join hears of the failure. It doesn't count as
    // the connection's handled error.
    if (failed && raidState == 1)
        return callIfSet(failed->raidJoin.take().onFailure);
    // The flag is set last, and only for a live connection, so further errors of the same one stop
    // here.
    if (!failed || !failed->isConnected || std::exchange(failed->isErrorHandled, true))
        return;

    roomLog(BikeLogTag::RELAY_ERROR);
    leaveRoom();
    for (const auto& player : players.getAll())
        BattleResultManager::getInstance()->removeResultUser(player->playerNr);

    if (state == PhotonState::IN_BATTLE) {
        // The wait for a reconnect is noted before the connection goes down. `updatePhoton` then
        // resets `state`, so IN_BATTLE can't be read from it afterwards.
        BikeState::getInstance()->setWaitingReconnect(true);
        showRaidReconnectDialog();
        dissConnect();
    } else if (state == PhotonState::QUEST_STARTING) {
        // The players are moved out first. When the run hears that each has left, it already finds
        // nobody to wait for.
        const RoomPlayers gone = std::exchange(players, {});
        for (const auto& player : gone.getAll())
            callIfSet(callbacks.onRoomMemberLeft, player->playerIndex, player->playerNr);
        callIfSet(callbacks.onTopInfo, -1, reason);
    } else {
        callIfSet(callbacks.onDisconnected);
        // `onDisconnected` may have reset or connected anew, and a new connection must stay up.
        // The raid's creation is reported separately, since `dissConnect` only fails `operation`.
        if (connection == failed)
            dissConnect();
        callIfSet(failed->raidCreation.take().onFailure);
    }
}

void PhotonManager::showRaidReconnectDialog()
{
    openers::showRaidReconnectDialog();
}

std::vector<relay::RoomInfo> PhotonManager::getRoomList() const
{
    return connection ? connection->roomList : std::vector<relay::RoomInfo>();
}

void PhotonManager::updateRoomList()
{
    if (connection)
        connection->roomList = orderForLobby(connection->client.getRoomList());
}

// Refuses only a listed room whose quest isn't in the `QuestBook`. An unlisted name passes, and so
// does everything without a connection.
bool PhotonManager::canJoinQuest(const std::string& roomName) const
{
    return !connection || std::ranges::none_of(connection->roomList, [&](const relay::RoomInfo& room) {
        return room.name == roomName && !QuestBook::get(room.properties.getText(pRoomQuestKey));
    });
}

void PhotonManager::createRoom(Callback onCreated, Callback onFailed, const std::string& scenarioId,
    const std::string& chapterId, const std::string& sectionId, const std::string& questId,
    const std::string& roomMessageId, bool isPublic)
{
    if (!connection || !connection->isConnected)
        return callIfSet(onFailed);

    // The choice is remembered even if the room can't be created.
    UserSettings::setIsMultiplayRoomPublic(isPublic);
    const std::string name = drawRoomName(connection->client.getRoomList());
    const relay::RoomOptions room =
        lobbyProperties::describeRoom(scenarioId, chapterId, sectionId, questId, roomMessageId, isPublic);
    // False means that no request went out, so the failure is reported at once. Otherwise the
    // result arrives in `createRoomReturn`.
    if (!connection->client.opCreateRoom(name, room))
        return callIfSet(onFailed);

    connection->operation = { std::move(onCreated), std::move(onFailed) };
    // While this state lasts, `onRoomListUpdate` holds back its callback, which needs IDLE.
    state = PhotonState::ENTERING_ROOM;
    roomLog(BikeLogTag::ROOM_CREATED, name);
}

void PhotonManager::joinRoom(Callback onJoined, Callback onFailed, const std::string& roomName)
{
    if (!connection || !connection->client.opJoinRoom(roomName))
        return callIfSet(onFailed);

    connection->operation = { std::move(onJoined), std::move(onFailed) };
    // `giveUpJoin` checks for this state when the wait for the creator is over.
    state = PhotonState::ENTERING_ROOM;
    roomLog(BikeLogTag::ROOM_CREATED, roomName);
    roomLog(BikeLogTag::ROOM_JOINED, roomName);
}

void PhotonManager::createRaidRoom(Callback onCreated, Callback onFailed, const std::shared_ptr<BikeQuest>& quest)
{
    // A new raid starts with a fresh enemy and without scores. `reCreateRaidRoom` can instead be
    // given those of an earlier room.
    reCreateRaidRoom(std::move(onCreated), std::move(onFailed), quest, raidProperties::getFreshEnemy(*quest), {});
}

void PhotonManager::reCreateRaidRoom(Callback onCreated, Callback onFailed, const std::shared_ptr<BikeQuest>& quest,
    const RoomPropertyEnemyData& enemy, const RoomPropertyPlayerData& scores)
{
    const relay::RoomOptions room = raidProperties::describeRoom(*quest, enemy, scores);
    // The room is named after the raid, so all who ride the same raid ask for the same room.
    if (!connection || !connection->client.opCreateRoom(quest->getRaidId(), room))
        return callIfSet(onFailed);

    // Another rider may have made it in the same moment. A room without properties doesn't know how the boss fares.
    const auto onJoined = [=, this] { callIfSet(getRoomProperty().getSize() > 0 ? onCreated : onFailed); };
    // A room that has vanished by now counts as a plain failure. Trying to create it again could
    // go round in circles.
    const auto join = [=, this] { joinRaidRoom(onJoined, onFailed, onFailed, quest->getRaidId()); };
    connection->raidCreation = { onCreated, onFailed, join };
}

void PhotonManager::joinRaidRoom(Callback onJoined, Callback onFailed, Callback onNotFound, const std::string& roomName)
{
    if (!connection || !connection->client.opJoinRoom(roomName))
        return callIfSet(onFailed);
    connection->raidJoin = { std::move(onJoined), std::move(onFailed), std::move(onNotFound) };
    // Until `joinRoomReturn` sets this back to 0, `errorReturn` sends failures to this join.
    raidState = 1;
}

// Leaves `state` and `players` as they are. Whoever calls this has to settle them, or disconnect.
void PhotonManager::leaveRoom()
{
    if (!isInRoom())
        return;
    roomLog(BikeLogTag::ROOM_LEFT);
    BattleResultManager::getInstance()->disconnect();
    connection->client.opLeaveRoom();
}

void PhotonManager::breakUpRoom()
{
    if (!isInRoom())
        return;
    roomLog(BikeLogTag::ROOM_DISBANDED);
    // The order matters: the room is shut first, and the event is raised while this player is
    // still in it. The others act on it in `onBreakUpRoomReceived`.
    connection->shutRoom();
    raise(RoomEvent::BREAK_UP_ROOM, {});
    leaveRoom();
    dissConnect();
}

bool PhotonManager::isInRoom() const
{
    return getCurrentRoom() != nullptr;
}

bool PhotonManager::isRoomMaster() const
{
    // Without a room the master's number is 0, and without a connection so is the local one. The
    // first check keeps 0 == 0 from making a master.
    return isInRoom() && getCurrentRoomMasterNr() == getLocalPlayerNr();
}

relay::Room* PhotonManager::getCurrentRoom() const
{
    return connection ? connection->client.getCurrentlyJoinedRoom() : nullptr;
}

int PhotonManager::getCurrentRoomMasterNr() const
{
    return isInRoom() ? getCurrentRoom()->getMasterClientID() : 0;
}

int PhotonManager::getCurrentRoomMemberCount() const
{
    return isInRoom() ? getCurrentRoom()->getPlayerCount() : 0;
}

int PhotonManager::getLocalPlayerNr() const
{
    return connection ? connection->client.getLocalPlayerNr() : 0;
}

const relay::Hashtable& PhotonManager::getRoomProperty() const
{
    return isInRoom() ? getCurrentRoom()->getCustomProperties() : NO_PROPERTIES;
}

const relay::Hashtable& PhotonManager::getRoomOffer() const
{
    return isInRoom() ? connection->offer : NO_PROPERTIES;
}

void PhotonManager::mergeRoomProperty(const relay::Hashtable& properties) const
{
    if (isInRoom())
        getCurrentRoom()->mergeCustomProperties(properties);
}

void PhotonManager::setRoomIsPublic(bool isPublic)
{
    if (!isInRoom())
        return;
    getCurrentRoom()->setIsVisible(isPublic);
    UserSettings::setIsMultiplayRoomPublic(isPublic);
    // The event carries no value, so the property is merged before the members are told to look.
    mergeRoomProperty({ { pRoomIsPublicKey, isPublic } });
    raise(RoomEvent::ROOM_PUBLIC, {});
}

void PhotonManager::countAsGone(int playerNr)
{
    if (connection)
        connection->client.countAsGone(playerNr);
}

RoomPropertyEnemyData PhotonManager::getRoomPropertyEnemyData() const
{
    return raidProperties::readEnemy(getRoomProperty());
}

RoomPropertyPlayerData PhotonManager::getRoomPropertyPlayerData() const
{
    return raidProperties::readPlayers(getRoomProperty());
}

bool PhotonManager::existsSelfRaidScore() const
{
    return getRoomPropertyPlayerData().contains(UserData::getInstance()->getID());
}

int PhotonManager::getSelfRaidScore() const
{
    // The lookup works on a record built for this call, so nothing in the room changes.
    // `existsSelfRaidScore` tells whether there is a score at all.
    return getRoomPropertyPlayerData()[UserData::getInstance()->getID()].score;
}

void PhotonManager::setDealsDamageReceivedCallback(PhotonManagerCallbacks::DamageCallback callback)
{
    callbacks.onDealsDamage = std::move(callback);
}

}
