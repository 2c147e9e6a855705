/*
 * Keeps two independent generators: a four-word xorshift state for plain ranges and a Mersenne
 * Twister for weighted draws. Using one doesn't advance the other, so with a fixed seed each
 * sequence depends only on its own calls.
 */
#include "game/base/Random.h"

#include <algorithm>
#include <random>

namespace korvan {

Random* Random::getInstance()
{
    static Random instance = [] {
        std::random_device device;
        return Random({ device(), device(), device(), device() });
    }();
    return &instance;
}

int Random::getRandomInt(int oneEnd, int otherEnd)
{
    if (oneEnd == otherEnd)
        return oneEnd;

    // In 64 bits, because the whole range of int holds one value more than 32 bits can count.
    const int64_t lowest = std::min(oneEnd, otherEnd);
    // For 3 and -2 the lowest is -2 and the count 6, so the remainder of 0 to 5 gives -2 to 3.
    const int64_t count = std::max(oneEnd, otherEnd) - lowest + 1;
    return static_cast<int>(lowest + next() % count);
}

std::optional<size_t> Random::drawByWeight(std::vector<int> weights)
{
    // discrete_distribution requires weights that aren't negative and a sum above 0; this and the
    // next check see to both.
    for (int& weight : weights)
        weight = std::max(weight, 0);
    if (weights.empty() || std::ranges::max(weights) == 0)
        return std::nullopt;
    return std::discrete_distribution<size_t>(weights.begin(), weights.end())(twister);
}

uint32_t Random::next()
{
    const auto [x, y, z, w] = state;
    const uint32_t mixed = x ^ (x << 11);
    state = { y, z, w, w ^ (w >> 19) ^ mixed ^ (mixed >> 8) };
    return state.back();
}

}
