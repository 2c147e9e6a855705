#pragma once

#include "game/battle/rules/formulas/RunBonuses.h"

namespace korvan {

class BikeQuest;

// By the player's duel and monthly ticket of now. A training run has none.
RunBonuses findRunBonuses(const BikeQuest& quest, bool isTraining);

}
