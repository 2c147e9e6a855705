#pragma once

#include <functional>

namespace korvan {

// Replays how experience has carried a player or a unit from one place on its curve to another. It stops at the end of
// each level, for the level-up to be shown, and for good at its goal.
class ExperienceCount {
public:
    struct Place {
        int level = 1;
        int experience = 0; // within the level
    };
    // What a level needs; 0 for the last one.
    using Curve = std::function<int(int level)>;

    ExperienceCount() = default;
    ExperienceCount(Place from, Place goal, Curve curve);

    // Takes in up to so much, and returns how much it was.
    double advance(double amount);
    // The same at a pace that takes each level a second, however long it is.
    double advanceByTime(float seconds);
    // The next level starts empty.
    void startNextLevel();

    bool isFinished() const;
    bool isLevelFull() const { return !isFinished() && experience >= getNeeded(); }

    int getLevel() const { return level; }
    int getExperience() const { return static_cast<int>(experience); }
    int getNeeded() const { return needed; }
    int getRemaining() const;
    float getPercent() const;
    // From where it began to its goal.
    int getDistance() const { return distance; }

private:
    Place goal;
    Curve curve;
    int level = 1;
    double experience = 0;
    int needed = 0;
    int distance = 0;
};

}
