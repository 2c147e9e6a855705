#pragma once

#include "engine/relay/Codes.h"
#include "engine/relay/Hashtable.h"

namespace relay {

// What a Client has to tell. It does so only inside `service`, and a callback may call any of its operations.
class Listener {
public:
    virtual ~Listener() = default;

    // To be answered with `selectRegion`.
    virtual void onAvailableRegions(const std::vector<std::string>& regions) = 0;
    virtual void connectReturn(int /*errorCode*/) {}
    virtual void onRoomListUpdate() {}
    virtual void leaveLobbyReturn() {} // the relay has closed its lobby

    // Without an error, the player is in the room by now and has all its properties.
    virtual void createRoomReturn(int /*errorCode*/) {}
    virtual void joinRoomReturn(int /*errorCode*/) {}

    virtual void joinRoomEventAction(int /*playerNr*/) {} // also for the local player
    // The room has its new master by now. An inactive player was cut off, and keeps a seat for its time to live.
    virtual void leaveRoomEventAction(int /*playerNr*/, bool /*isInactive*/) {}
    virtual void customEventAction(int /*playerNr*/, unsigned char /*eventCode*/, const Object& /*content*/) {}

    virtual void warningReturn(int /*code*/) {}
    virtual void serverErrorReturn(int /*code*/) {} // the relay has refused a request
    // After these two the connection is gone.
    virtual void connectionErrorReturn(int /*code*/) {}
    virtual void clientErrorReturn(int /*code*/) {}
};

}
