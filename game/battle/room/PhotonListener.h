#pragma once

#include "engine/relay/Listener.h"
#include "game/battle/room/PhotonManager.h"
#include "game/battle/room/events/RoomEvent.h"

namespace korvan {

// What the room client makes of all that the relay tells it. An event is a peer's word: what is out of place or out of
// bounds in it is dropped in silence.
class PhotonListener : public relay::Listener, private RoomKeys {
public:
    explicit PhotonListener(RoomConnection& connection);

    // The connection and the room: PhotonListener.cpp

    void onAvailableRegions(const std::vector<std::string>& regions) override;
    void connectReturn(int errorCode) override;
    void onRoomListUpdate() override;
    void leaveLobbyReturn() override;
    void createRoomReturn(int errorCode) override;
    void joinRoomReturn(int errorCode) override;
    void joinRoomEventAction(int playerNr) override;
    void leaveRoomEventAction(int playerNr, bool isInactive) override;
    void customEventAction(int playerNr, unsigned char eventCode, const relay::Object& content) override;
    void warningReturn(int code) override;
    void serverErrorReturn(int code) override { fail(BikeLogTag::RELAY_SERVER_ERROR, code); }
    void connectionErrorReturn(int code) override { fail(BikeLogTag::RELAY_CONNECTION_ERROR, code); }
    void clientErrorReturn(int code) override { fail(BikeLogTag::RELAY_CLIENT_ERROR, code); }

    // Before the run: events/ReceiveInRoom.cpp

    void onUserDataReceived(const ReceivedEvent& event);
    void onBreakUpRoomReceived(const ReceivedEvent& event);
    void onStartQuestReceived(const ReceivedEvent& event);
    void onReadyForRoomReceived(const ReceivedEvent& event);
    void onOrganizationForRoomReceived(const ReceivedEvent& event);
    void onRoomPublic(const ReceivedEvent& event);

    template <PhotonManagerCallbacks::StampCallback PhotonManagerCallbacks::* SLOT>
    void onStampReceived(const ReceivedEvent& event)
    {
        showStamp(event, manager.callbacks.*SLOT);
    }

    // What the other parties do: events/ReceiveOfParties.cpp

    void onReadyForBattleReceived(const ReceivedEvent& event);
    void onReadingNovelReceived(const ReceivedEvent& event);
    void onBikeBaloonInfoReceived(const ReceivedEvent& event);
    void onPlayerDataReceived(const ReceivedEvent& event);
    void onQueueSkillReceived(const ReceivedEvent& event);
    void onQuestEndReceived(const ReceivedEvent& event);
    void onTopInfoReceived(const ReceivedEvent& event);
    void onTransformationReceived(const ReceivedEvent& event);

    // What happens to the enemy: events/ReceiveOfEnemy.cpp

    void onDealsDamageToEnemyRequestReceived(const ReceivedEvent& event);
    void onDealsDamageToEnemyReceived(const ReceivedEvent& event);
    void onDealsHealToEnemyRequestReceived(const ReceivedEvent& event);
    void onDealsHealToEnemyReceived(const ReceivedEvent& event);
    void onEnemyDeadReceived(const ReceivedEvent& event);
    void onEndWaitingEnemyAttackReceived(const ReceivedEvent& event);

    // Raids: events/ReceiveOfRaid.cpp

    void onRaidDebuffReceived(const ReceivedEvent& event);
    void onRaidActivityReceived(const ReceivedEvent& event);
    void onRaidInitializeScoreReceived(const ReceivedEvent& event);

private:
    bool admits(const ReceivedEvent& event) const;
    void fail(BikeLogTag tag, int code);
    void beginRoom();
    void endRaidJoin(int errorCode);
    void giveUpJoin();
    void completeJoin();
    void closeRoom();
    void showStamp(const ReceivedEvent& event, const PhotonManagerCallbacks::StampCallback& show);

    RoomConnection& connection;
    PhotonManager& manager;
};

}
