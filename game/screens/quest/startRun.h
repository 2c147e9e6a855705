#pragma once

#include "game/battle/scene/BikeLoadingScene.h"

#include <optional>

namespace korvan {

// A run that the server has agreed to, or that is only practice.
struct StartedRun {
    std::shared_ptr<BikeQuest> quest;
    bool isTraining = false;
    bool isHost = true; // false for the guest of a room
    std::optional<BikeLoadingScene::Raid> raid;
};

// Puts the battle in the place of all scenes; before it comes the story that opens the quest, if that is due.
void startRun(const StartedRun& run);
void startRunWithoutStory(const StartedRun& run);

}
