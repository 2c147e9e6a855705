#pragma once

#include "game/assets/AssetToken.h"
#include "game/base/Lock.h"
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

    // Tells the player why it can't go on. Then the buttons work again.
    void refuse(const std::string& message, Callback then = {});
    // Leads back to the raids, which then ask for their battles anew.
    void leaveEndedRaid();

    ModalLayer& screen;
    engine::WeakRef<engine::Node> below; // the screen that back returns to
    AssetToken token;
    QuestChoice choice;
    DifficultyChoice difficulty;
    bool isTrainingMode = false;
    bool choosesOpponent = false; // the start of a duel without a rival leads to a choice of them
    Lock lock; // every button waits for what one has begun
    bool isExpired = false; // the raid has ended or filled up meanwhile, and the screens below don't know it yet
};

}
