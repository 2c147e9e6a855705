#pragma once

#include "game/screens/results/shared/ExperienceCount.h"

namespace korvan {

// From where the player was to where they are now.
ExperienceCount countRank(ExperienceCount::Place before);

}
