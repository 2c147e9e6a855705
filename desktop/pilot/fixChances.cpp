/*
 * Seeds the battle state, the game's shared `Random` and the C library's `drand48` family from one
 * number.
 */
#include "desktop/pilot/fixChances.h"

#include "game/base/Random.h"
#include "game/battle/rules/BikeState.h"

#include <cstdlib>

namespace desktop {

void fixChances(uint32_t seed)
{
    korvan::BikeState::getInstance()->fixRandomSeed(seed);
    *korvan::Random::getInstance() = korvan::Random({ seed, 362436069, 521288629, 88675123 });
    srand48(seed);
}

}
