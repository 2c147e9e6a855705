/*
 * Lists and sums the items that the bags of a combination give, and finds a bag's pool by its
 * position.
 */
#include "game/master/gacha/CombinationGacha.h"

#include <numeric>

namespace korvan {

std::vector<int> CombinationGacha::getBagsAcquisitions() const
{
    std::vector<int> acquisitions;
    for (const auto& bag : getBags())
        acquisitions.push_back(bag->getAcquirement());
    return acquisitions;
}

int CombinationGacha::getTotalAcquirement() const
{
    const std::vector<int> acquisitions = getBagsAcquisitions();
    return std::reduce(acquisitions.begin(), acquisitions.end());
}

std::string CombinationGacha::getPoolId(size_t bag) const
{
    const auto bags = getBags();
    // The bounds check lets getDecidedSpotGachaContentId give "" when there is only one bag.
    return bag < bags.size() ? bags[bag]->getGachaId() : "";
}

}
