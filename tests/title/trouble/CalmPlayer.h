#pragma once

#include "desktop/pilot/AutoRider.h"
#include "tests/support/Game.h"

// Presses on whatever happens: starts at the title, tries again what failed, continues a lost ride and wins it at once.
class CalmPlayer {
public:
    explicit CalmPlayer(support::Game& game)
        : game(game)
        , rider(game)
    {
    }

    // To the home or the map, when nothing is left to do.
    [[nodiscard]] bool comeHome();
    [[nodiscard]] bool playUntil(const desktop::Pilot::Condition& holds);

private:
    void play();
    void answerDialogs();

    support::Game& game;
    desktop::AutoRider rider;
    int frame = 0;
};
