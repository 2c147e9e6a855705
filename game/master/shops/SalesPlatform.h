#pragma once

#include <algorithm>
#include <string>
#include <vector>

namespace korvan {

// Whether the platforms that a product or a confirmation names include ours.
inline bool namesThisPlatform(const std::vector<std::string>& platforms)
{
    return std::ranges::count(platforms, "android") > 0;
}

}
