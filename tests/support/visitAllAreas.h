#pragma once

#include "tests/support/Game.h"

namespace support {

// The tags of the buttons on the home's board that can be seen.
std::vector<int> findRoadsFromHome();

// From the home takes every road that leads away from it, reads the story that an area may begin with, and comes back.
// A new button on the home is a road by itself. Throws when the game doesn't come to rest somewhere.
void visitAllAreas(Game& game);

}
