#pragma once

#include "game/base/Json.h"

// The saved run. Its party isn't in it, but only what the run has done to the party that the player's deck gives.
namespace korvan {

class BattleRandom;
class BikeState;
class JsonFields;

namespace savedRun {

JsonPtr describe(BikeState& run, const BattleRandom& random);

// Into a run that has been reset, and has its quest. False when the saved one is unusable.
bool restore(const JsonFields& saved, BikeState& run, BattleRandom& random);

}

}
