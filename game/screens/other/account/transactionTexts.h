// How the purchase history writes an entry.
#pragma once

#include <cstdint>
#include <string>

namespace korvan {

// "2017/04/01 09:05" for "2017-04-01 09:05:00".
std::string getDateString(const std::string& date);

// A reason that is too long for its row ends in "...".
std::string getReasonString(const std::string& reason);

// "+1,200" for what came in, "-300" for what went.
std::string getHCString(int64_t amount);

}
