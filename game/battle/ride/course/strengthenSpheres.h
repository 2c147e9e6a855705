#pragma once

#include "game/battle/rules/road/BikeReadMapData.h"

namespace korvan {

// Gives the spheres of a block the colour and the strength that the battle has for them.
void strengthenSpheres(BikeReadMapData& data);

}
