#pragma once

#include "game/battle/rules/enemy/BikeEnemy.h"
#include "game/screens/results/LoseDialogLayer.h"
#include "tests/support/BattleScreen.h"

// A battle that is lost, or won, at will. Its lose screens are answered without their dialogs.
class LosingScreen : public support::BattleScreen {
public:
    using BattleScreen::BattleScreen;

    // The party's HP runs out.
    [[nodiscard]] bool lose()
    {
        state.setHp(0);
        return waitUntil([this] { return loseScreen() != nullptr; });
    }

    // Null while none is shown.
    const korvan::LoseScreen* loseScreen() const
    {
        const auto* shown = findFront<korvan::LoseDialogLayer>();
        return shown ? &shown->getScreen() : nullptr;
    }
    void continueRun() const { loseScreen()->onContinue(); }
    void giveUp() const { loseScreen()->onGiveUp(); }

    // Every enemy falls as soon as it stands, until the win is being sent.
    [[nodiscard]] bool winQuickly()
    {
        return rider.rideUntil([this] {
            if (scene().getSceneState() == korvan::BikeSceneState::Idle && state.enemyIsAlive())
                state.dealsDamageToEnemy(state.getCurrentEnemy()->getHp(), false, 0);
            return scene().getSceneState() == korvan::BikeSceneState::SendingQuestCleared;
        });
    }

    [[nodiscard]] bool waitForState(korvan::BikeSceneState wanted)
    {
        return waitUntil([&] { return korvan::BikeScene::getRunning() && scene().getSceneState() == wanted; });
    }
};
