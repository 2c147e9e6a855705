#pragma once

#include "engine/base/Ref.h"
#include "game/battle/room/RoomPropertyData.h"

#include <functional>
#include <memory>
#include <string>

namespace engine {
class Scene;
}

namespace korvan {

class BikeQuest;
class LoadingLayer;

// The way into a raid's room, which is joined before its battle is loaded.
class RaidEntry {
public:
    using Callback = std::function<void()>;

    // What a raid's screens know of the battle that the player enters.
    struct Raid {
        bool isOneself = false; // the player has opened it, and so makes its room
        bool isHost = false;
        bool isRescue = false;
        std::string battleExpiredAt; // in epoch seconds; may be empty
        // For a room that has to be made anew.
        RoomPropertyEnemyData enemyData;
        RoomPropertyPlayerData playerData;
    };

    explicit RaidEntry(engine::Scene& scene);
    ~RaidEntry();

    // A player who doesn't get in tries again, or goes home.
    void enter(std::shared_ptr<BikeQuest> quest, Callback onEntered);
    // False when the room was lost while the files were loading.
    bool startRaid() const;

    Raid raid;

private:
    void connectPhoton();
    void enterRaidRoom();
    void offerReconnection();
    void retryConnectPhoton();
    void dismissLoadingLayer();

    engine::Scene& scene;
    std::shared_ptr<BikeQuest> quest;
    Callback onEntered;
    engine::Ref<LoadingLayer> loadingLayer;
    bool isRetrying = false;
};

}
