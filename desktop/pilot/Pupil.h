#pragma once

#include "desktop/pilot/Pilot.h"

namespace desktop {

// A player in a lesson, who does only what the game asks for: reads its stories, taps where its finger points, and
// answers its dialogs. So a lesson that leaves the player without a hint leaves this one standing there.
class Pupil {
public:
    explicit Pupil(Pilot& pilot)
        : pilot(pilot)
    {
    }

    // Does the next thing. False when the game has come to rest and asks for nothing, or when a ride begins.
    [[nodiscard]] bool obey();

    // Runs while the finger points, before the tap.
    std::function<void()> onPointedAt;

private:
    bool doNextThing();

    Pilot& pilot;
};

}
