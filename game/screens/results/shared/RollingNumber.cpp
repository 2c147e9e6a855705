/*
 * Each step adds the share of the target that its time is worth, capped at the target, so the
 * gains returned add up to the value shown.
 */
#include "game/screens/results/shared/RollingNumber.h"

#include <algorithm>
#include <cmath>

namespace korvan {

RollingNumber::RollingNumber(int target, Pace pace, float duration)
    : target(std::max(target, 0))
    , pace(pace)
    , duration(duration)
{
}

int RollingNumber::advance(float seconds)
{
    const int before = getValue();
    double next = value + double(target) * seconds / duration;
    // With a target of 5 over one second, a frame of 0.02 seconds would add 0.1; here it adds 1.
    if (pace == Pace::Whole)
        next = std::max(std::floor(next), value + 1);
    value = std::min<double>(next, target);
    return getValue() - before;
}

}
