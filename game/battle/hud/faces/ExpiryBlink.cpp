/*
 * Turns the time left into an opacity that falls, rises and rests, starting again from full when
 * the pace changes.
 */
#include "game/battle/hud/faces/ExpiryBlink.h"

#include <algorithm>
#include <cmath>
#include <utility>

namespace korvan {

namespace {

constexpr float REST_SECONDS = 0.1f;

float getFadeSeconds(float remainingSeconds)
{
    if (remainingSeconds > 10 || remainingSeconds <= 0)
        return 0;
    return remainingSeconds > 5 ? 0.5f : 0.3f;
}

}

float ExpiryBlink::step(float remainingSeconds, float seconds)
{
    if (const float wanted = getFadeSeconds(remainingSeconds); std::exchange(fadeSeconds, wanted) != wanted)
        time = 0;
    if (fadeSeconds == 0)
        return 1;

    // With a fade of 0.5 the cycle lasts 1.1 seconds: at 0.25 the result is 0.5, at 0.5 it is 0,
    // at 1 it is 1, and the cap holds it there for the rest.
    time = std::fmod(time + seconds, 2 * fadeSeconds + REST_SECONDS);
    return std::min(std::abs(time / fadeSeconds - 1), 1.f);
}

}
