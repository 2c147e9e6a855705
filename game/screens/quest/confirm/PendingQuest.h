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

    // Something begins, and every button waits for it. False when something is under way already.
    bool becomeBusy() { return !std::exchange(isBusy, true); }
    // Has the buttons work again, once the player has closed what is open.
    Callback freeing();
    // Tells the player why it can't go on, and then has the buttons work again.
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
    bool isBusy = false;
    bool isExpired = false; // the raid has ended or filled up meanwhile, and the screens below don't know it yet
};

}
