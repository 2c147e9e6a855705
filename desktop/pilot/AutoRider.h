#pragma once

#include "desktop/pilot/Pilot.h"

namespace korvan {
class BikeScene;
}

namespace desktop {

// Plays the running battle through real touches, as a careful beginner would: it jumps gaps and traps, taps skills on
// safe road and reads stories, but goes out of its way for no sphere. To see whether a move is safe it lets a ghost of
// the bike try it, so it knows nothing of jumps that the game doesn't.
class AutoRider {
public:
    enum class Outcome { RIDING, WON, LOST }; // won: the server has answered

    static constexpr float LONGEST_RUN = 900; // seconds

    explicit AutoRider(Pilot& pilot)
        : pilot(pilot)
    {
    }

    Outcome ride() { return rideFor(LONGEST_RUN); }
    Outcome rideFor(float seconds);
    // False when the run ends first, or the time is over.
    [[nodiscard]] bool rideUntil(const Pilot::Condition& holds, float seconds = LONGEST_RUN);
    // Falls into every gap, and hops over the spheres.
    Outcome rideToLose();

    // Exactly one frame.
    void rideFrame();

    bool usesSkills = true;

private:
    void steer(const korvan::BikeScene& scene);
    void press(engine::Point place);
    bool answerLesson(const korvan::BikeScene& scene);
    bool tapSkill(const korvan::BikeScene& scene);

    Pilot& pilot;
    bool wantsToLose = false;
    enum class Finger { UP, DOWN, SWIPING } finger = Finger::UP;
    int frames = 0;
    Outcome outcome = Outcome::RIDING;
};

}
