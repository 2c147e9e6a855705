#pragma once

#include "game/Openers.h"
#include "game/battle/scene/EndScreens.h"
#include "tests/support/BattleScreen.h"

// A battle whose lose screens wait for the test to answer them.
class LosingScreen : public support::BattleScreen {
public:
    LosingScreen()
    {
        korvan::openers::createLoseScreen = [this](const auto&, const korvan::LoseScreen& screen) {
            shown.push_back(screen);
            return engine::make<engine::Node>();
        };
    }

    // The party's HP runs out.
    [[nodiscard]] bool lose()
    {
        const size_t before = shown.size();
        state.setHp(0);
        return waitUntil([&] { return shown.size() > before; });
    }

    [[nodiscard]] bool waitForState(korvan::BikeSceneState wanted)
    {
        return waitUntil([&] { return korvan::BikeScene::getRunning() && scene().getSceneState() == wanted; });
    }

    std::vector<korvan::LoseScreen> shown;
};
