#pragma once

#include "game/screens/results/LoseDialogLayer.h"
#include "tests/support/BattleScreen.h"

// A battle that is lost at will. Its lose screens are answered without their dialogs.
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

    [[nodiscard]] bool waitForState(korvan::BikeSceneState wanted)
    {
        return waitUntil([&] { return korvan::BikeScene::getRunning() && scene().getSceneState() == wanted; });
    }
};
