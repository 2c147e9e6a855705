#pragma once

#include <cstdint>

namespace desktop {

// Makes the game's draws from now on, and those of every later run, the same each time. The server has its own.
void fixChances(uint32_t seed);

}
