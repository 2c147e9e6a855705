#pragma once

#include "engine/base/Ref.h"

#include <functional>

namespace engine {
class Node;
}

namespace korvan {

class ActionPlayer;
class BattleStories;
class Continue;
class GaveUpRoad;
class RaidTime;
struct BattleRun;
struct LoseScreen;

// Asks a beaten party how to go on. In a room the others ride on meanwhile, and so does the scene.
class Defeat {
public:
    using Callback = std::function<void()>;

    Defeat(BattleRun& run, BattleStories& stories, ActionPlayer& actions, RaidTime& raidTime, GaveUpRoad& gaveUpRoad,
        Continue& continuing);
    ~Defeat();

    void showLoseDialogIfKenroIsDead();
    void showLoseDialog(bool isResumed);
    void showLoseDialogLayer(bool isResumed);
    bool getIsShownInRoom() const { return isShownInRoom; }

    // Of the battle behind the screen, only the HUD goes on for a moment.
    void updateHud();
    void updateRaidTimeUp();

private:
    static constexpr float LAST_HUD_SECONDS = 2; // so that the HP bar runs out

    LoseScreen describeLoseScreen(bool isResumed);
    void turnOffMonitor();
    Callback answeringLoseScreen(Callback answer);
    void rideOn(void (Continue::*byMeans)());

    BattleRun& run;
    BattleStories& stories;
    ActionPlayer& actions;
    RaidTime& raidTime;
    GaveUpRoad& gaveUpRoad;
    Continue& continuing;
    engine::Ref<engine::Node> layer;
    float hudSecondsLeft = LAST_HUD_SECONDS;
    bool isShownInRoom = false;
};

}
