#include "game/battle/room/PhotonManager.h"

#include "engine/base/Log.h"
#include "game/Openers.h"
#include "game/base/Deployment.h"
#include "game/base/StringUtil.h"
#include "game/base/callIfSet.h"
#include "game/battle/room/RoomConnection.h"
#include "game/battle/room/roomLog.h"
#include "game/battle/rules/BattleResultManager.h"
#include "game/battle/rules/BikeState.h"
#include "game/userdata/UserData.h"

namespace korvan {

namespace {

std::string photonVersionName;

std::string getRelayVersion()
{
    const auto parts = StringUtil::split(photonVersionName, '.');
    return parts.size() < 3 ? photonVersionName : fmt::format("{}.{}.{}", parts[0], parts[1], parts[2]);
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
    reset();
    const std::string version = getRelayVersion();
    roomLog(BikeLogTag::MULTI_VERSION, version);

    const Deployment& deployment = Deployment::current();
    auto attempt = std::make_shared<RoomConnection>(*this, deployment.relayAppId, version);
    if (!attempt->client.connect(deployment.relayHost, UserData::getInstance()->getID())) {
        roomLog(BikeLogTag::RELAY_CONNECT_FAILED, "FAILURE Cloud Server");
        return callIfSet(onFailed);
    }

    roomLog(BikeLogTag::RELAY_CONNECTED);
    connection = std::move(attempt);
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
    if (connection == serviced && !connection->isConnected)
        reset();
}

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

void PhotonManager::reset()
{
    if (const auto ended = std::exchange(connection, nullptr)) {
        ended->agenda.cancelAll();
        ended->client.disconnect();
    }
    callbacks = {};
    remotePlayers.clear();
    state = PhotonState::IDLE;
    raidState = 0;
}

void PhotonManager::errorReturn(TopInfoType reason)
{
    const auto failed = connection;
    if (failed && raidState == 1)
        return callIfSet(failed->raidJoin.take().onFailure);
    if (!failed || !failed->isConnected || std::exchange(failed->isErrorHandled, true))
        return;

    roomLog(BikeLogTag::RELAY_ERROR);
    leaveRoom();
    for (const auto& player : remotePlayers)
        BattleResultManager::getInstance()->removeResultUser(player->playerNr);

    if (state == PhotonState::IN_BATTLE) {
        BikeState::getInstance()->setWaitingReconnect(true);
        showRaidReconnectDialog();
        dissConnect();
    } else if (state == PhotonState::QUEST_STARTING) {
        for (const auto& player : std::exchange(remotePlayers, {}))
            callIfSet(callbacks.onRoomMemberLeft, player->playerIndex, player->playerNr);
        callIfSet(callbacks.onTopInfo, -1, reason);
    } else {
        callIfSet(callbacks.onDisconnected);
        if (connection == failed)
            dissConnect();
        callIfSet(failed->raidCreation.take().onFailure);
    }
}

void PhotonManager::showRaidReconnectDialog()
{
    openers::showRaidReconnectDialog();
}

void PhotonManager::logger(BikeLogTag tag, const relay::Hashtable& payload)
{
    if (BikeLoggerManager::getInstance()->isEnable())
        roomLog(tag, payload.toString());
}

void PhotonManager::setDealsDamageReceivedCallback(PhotonManagerCallbacks::DamageCallback callback)
{
    callbacks.onDealsDamage = std::move(callback);
}

}
