#pragma once

#include "game/battle/room/events/RoomEvent.h"

namespace korvan {

class PhotonManager;

// What becomes of the events that only a raid knows.
class RaidReceiver {
public:
    explicit RaidReceiver(PhotonManager& manager)
        : manager(manager)
    {
    }

    void onRaidDebuffReceived(const ReceivedEvent& event);
    void onRaidActivityReceived(const ReceivedEvent& event);
    void onRaidInitializeScoreReceived(const ReceivedEvent& event);

private:
    PhotonManager& manager;
};

}
