#pragma once

#include "engine/frame/Agenda.h"
#include "engine/relay/Client.h"
#include "game/battle/room/PhotonListener.h"

#include <utility>

namespace korvan {

// The callbacks of an operation that is under way. Whoever ends it takes them all out first, so that each operation
// ends once, and a callback may start the next.
struct PendingOperation {
    std::function<void()> onSuccess;
    std::function<void()> onFailure;
    std::function<void()> instead = {}; // for a raid's room that isn't there to join, or already there to create

    PendingOperation take() { return std::exchange(*this, {}); }
};

// All that the room client has only from a connect to the next reset.
struct RoomConnection {
    RoomConnection(PhotonManager& manager, const std::string& applicationId, const std::string& version)
        : listener(manager, *this)
        , client(listener, applicationId, version)
    {
    }

    // Nobody can find or join the joined room any more.
    void shutRoom()
    {
        client.getCurrentlyJoinedRoom()->setIsVisible(false);
        client.getCurrentlyJoinedRoom()->setIsOpen(false);
    }

    PhotonListener listener;
    relay::Client client;
    engine::Agenda agenda;

    bool isConnected = true;
    bool isErrorHandled = false;
    relay::Hashtable offer; // the joined room's properties at the moment of joining it
    std::vector<relay::RoomInfo> roomList;

    PendingOperation operation; // a connect, or the creation or join of a room in the lobby
    PendingOperation raidCreation;
    PendingOperation raidJoin;
};

}
