#pragma once

#include "engine/base/Ref.h"

#include <functional>

namespace korvan {

class BattleStories;
class BikePauseMenuLayer;
struct BattleRun;

// Pauses the run under its menu, where it may be paused.
class PauseMenu {
public:
    // `onRetired`: the player gives the run up.
    PauseMenu(BattleRun& run, const BattleStories& stories, std::function<void()> onRetired);
    ~PauseMenu();

    // Saves the run, and opens the menu unless a story has the screen.
    void show();
    bool isShown() const { return menu != nullptr; }
    void answerBackKey();
    void resume();
    // Without going on.
    void remove();

private:
    bool mayPause() const;
    bool isWaiting() const;
    engine::Ref<BikePauseMenuLayer> createPauseMenu();
    void showFaces(bool visible);
    void hold(bool holds);

    BattleRun& run;
    const BattleStories& stories;
    std::function<void()> onRetired;
    engine::Ref<BikePauseMenuLayer> menu;
};

}
