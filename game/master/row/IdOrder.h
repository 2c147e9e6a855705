#pragma once

#include <algorithm>
#include <cstdlib>
#include <functional>
#include <memory>
#include <vector>

namespace korvan {

// Typed rows in the order of their ids as numbers, where a table has them as texts: 9 before 10. Equals keep their
// order.
template <class Master, class GetId, class Compare = std::less<>>
std::vector<std::shared_ptr<Master>> sortedByNumber(
    std::vector<std::shared_ptr<Master>> masters, GetId getId, Compare isBefore = {})
{
    std::ranges::stable_sort(masters, isBefore,
        [&](const auto& master) { return std::strtoll(std::invoke(getId, master).c_str(), nullptr, 10); });
    return masters;
}

}
