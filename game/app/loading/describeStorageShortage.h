#pragma once

#include <cstdint>
#include <string>

namespace korvan {

// Tells the player how much room a download lacks. It never says "0.00 MB".
std::string describeStorageShortage(int64_t missingBytes);

// The text about a failure; on a device that is too full for what was tried, which took `neededBytes`, the shortage.
std::string getFailureText(const std::string& textKey, int64_t neededBytes = 0);

}
