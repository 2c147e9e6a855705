#pragma once

#include <cstdint>
#include <string>

namespace korvan {

// Tells the player how much room a download lacks. It never says "0.00 MB".
std::string describeStorageShortage(int64_t missingBytes);

}
