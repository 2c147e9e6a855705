#pragma once

#include "engine/relay/Listener.h"
#include "game/battle/room/PhotonManager.h"
#include "game/battle/room/events/EnemyReceiver.h"
#include "game/battle/room/events/PartyReceiver.h"
#include "game/battle/room/events/RaidReceiver.h"

namespace korvan {

// What the room client makes of all that the relay tells it. An event is a peer's word: what is out of place or out of
// bounds in it is dropped in silence. The table in events/RoomEvent.cpp names the function that receives each. Those of
// a run stand in the three receivers.
class PhotonListener : public relay::Listener, public PartyReceiver, public EnemyReceiver, public RaidReceiver {
public:
    PhotonListener(PhotonManager& manager, RoomConnection& connection);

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

    // The events of the room

    void onUserDataReceived(const ReceivedEvent& event);
    void onReadyForRoomReceived(const ReceivedEvent& event);
    void onOrganizationForRoomReceived(const ReceivedEvent& event);
    void onRoomPublic(const ReceivedEvent& event);
    void onStartQuestReceived(const ReceivedEvent& event);
    void onBreakUpRoomReceived(const ReceivedEvent& event);
    void onStampReceivedOnRoom(const ReceivedEvent& event) { showStamp(event, manager.callbacks.onStampOnRoom); }
    void onStampReceivedOnBikeScene(const ReceivedEvent& event)
    {
        showStamp(event, manager.callbacks.onStampOnBikeScene);
    }
    void onStampReceivedOnResult(const ReceivedEvent& event) { showStamp(event, manager.callbacks.onStampOnResult); }

private:
    bool admits(const ReceivedEvent& event) const;
    void fail(BikeLogTag tag, int code);
    void beginRoom();
    void endRaidJoin(int errorCode);
    void giveUpJoin();
    void completeJoin();
    void closeRoom();
    void showStamp(const ReceivedEvent& event, const PhotonManagerCallbacks::StampCallback& show);

    PhotonManager& manager;
    RoomConnection& connection;
    bool hasQuestStarted = false; // in the joined room
};

}
