#pragma once

namespace korvan {

// The bonus for a quick run, in percent of its score: the start ratio up to the start time, the end ratio from the end
// time on, and a straight line between them.
struct TimeBonusCurve {
    long long startTime = 0;
    long long startRatio = 0;
    long long endTime = 0;
    long long endRatio = 0;

    // Only whole seconds of the play time count.
    long long getBonus(float playTime, long long score) const;

private:
    double getRatio(double seconds) const;
};

}
