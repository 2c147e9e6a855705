#pragma once

#include "game/base/sortedByNumber.h"

#include <memory>

namespace korvan {

// How campaigns of one table compete: the one with the highest id goes first.
template <class Campaign>
std::vector<std::shared_ptr<Campaign>> highestIdFirst(std::vector<std::shared_ptr<Campaign>> campaigns)
{
    return sortedByNumber(std::move(campaigns), &Campaign::getID, std::greater());
}

// Leaves out whole each campaign that would stack a bonus on an earlier one's. `weights` are the bonuses that don't
// stack, as factors, in the order in which they are claimed; what a campaign claims before it fails stays claimed.
template <class Campaign, size_t COUNT>
std::vector<std::shared_ptr<Campaign>> withoutStacking(
    const std::vector<std::shared_ptr<Campaign>>& campaigns, float (Campaign::* const (&weights)[COUNT])() const)
{
    std::vector<std::shared_ptr<Campaign>> valid;
    bool claimed[COUNT]{};
    auto claims = [&](const std::shared_ptr<Campaign>& campaign) {
        for (size_t kind = 0; kind < COUNT; ++kind) {
            if ((*campaign.*weights[kind])() != 1 && std::exchange(claimed[kind], true))
                return false;
        }
        return true;
    };
    std::ranges::copy_if(campaigns, std::back_inserter(valid), claims);
    return valid;
}

}
