#pragma once

namespace korvan {

// A number on a result that runs up to its target.
class RollingNumber {
public:
    enum class Pace {
        Even, // ends after exactly the duration
        Whole, // gains at least one point a frame, so that a small number doesn't creep
    };

    explicit RollingNumber(int target = 0, Pace pace = Pace::Even, float duration = 1);

    // Returns how many points it has gained.
    int advance(float seconds);

    int getValue() const { return static_cast<int>(value); }
    bool isAtTarget() const { return value == target; }

private:
    int target;
    Pace pace;
    float duration;
    double value = 0;
};

}
