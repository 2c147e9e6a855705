#pragma once

#include "game/assets/AssetToken.h"
#include "game/battle/rules/QuestChoice.h"
#include "game/screens/quest/confirm/DifficultyChoice.h"
#include "game/ui/layers/ModalLayer.h"

namespace korvan {

// The quest that waits for the player's start, as the objects of its confirmation share it.
struct PendingQuest {
    using Callback = std::function<void()>;

    explicit PendingQuest(ModalLayer& screen)
        : screen(screen)
    {
    }

    // Something is under way, and every button waits for it. False when something is already.
    bool begin() { return !std::exchange(isBusy, true); }
    // Ends that; also as a callback, for whatever the player has to close first.
    Callback end();
    // Tells the player why it can't go on, and ends it.
    void refuse(const std::string& message, Callback then = {});

    ModalLayer& screen;
    engine::WeakRef<engine::Node> below; // the screen that back returns to
    AssetToken token;
    QuestChoice choice;
    DifficultyChoice difficulty;
    bool isTrainingMode = false;
    bool choosesOpponent = false; // the start of a duel without a rival leads to a choice of them
    bool isBusy = false;
    bool isExpired = false; // the raid that was to be joined has ended meanwhile
};

}
