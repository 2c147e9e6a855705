#pragma once

#include "game/battle/room/events/RoomEvent.h"

namespace korvan {

class PhotonManager;

// What becomes of the events by which the others tell how their parties fare in a run.
class PartyReceiver {
public:
    explicit PartyReceiver(PhotonManager& manager)
        : manager(manager)
    {
    }

    void onReadyForBattleReceived(const ReceivedEvent& event);
    void onReadingNovelReceived(const ReceivedEvent& event);
    void onBikeBaloonInfoReceived(const ReceivedEvent& event);
    void onPlayerDataReceived(const ReceivedEvent& event);
    void onQueueSkillReceived(const ReceivedEvent& event);
    void onQuestEndReceived(const ReceivedEvent& event);
    void onTopInfoReceived(const ReceivedEvent& event);
    void onTransformationReceived(const ReceivedEvent& event);

private:
    PhotonManager& manager;
    int skillsInARow = 0; // since the battle last had none waiting
};

}
