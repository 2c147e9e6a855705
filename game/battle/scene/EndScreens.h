// What the battle scene and the screens at the end of a run tell one another.
#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <string>

namespace korvan {

class BikeQuest;

// The result of a shared run leads on by itself, through BikeNextScene.
struct SharedResult {
    std::shared_ptr<BikeQuest> quest;
    bool isTrainingMode = false;
    bool isResumeBattle = false;
    float clearTime = 0;
};

// Asks a player who has lost how to go on. The scene removes the screen at the first answer.
struct LoseScreen {
    bool isTimeUp = false;
    bool canContinue = false;
    bool playsAnimation = true;
    bool isTraining = false;
    std::optional<std::string> freeContinueMessage; // when the continue is free

    std::function<void()> onContinue; // empty in a raid
    std::function<void()> onRetryTraining;
    std::function<void()> onGiveUp;

    // For the time-up screen to call as it plays.
    std::function<void()> turnOffMonitor;
    std::function<void()> blackOutBackground;
};

}
