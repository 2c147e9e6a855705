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
    const int64_t count = std::max(oneEnd, otherEnd) - lowest + 1;
    return static_cast<int>(lowest + next() % count);
}

uint32_t Random::next()
{
    const auto [x, y, z, w] = state;
    const uint32_t mixed = x ^ (x << 11);
    state = { y, z, w, w ^ (w >> 19) ^ mixed ^ (mixed >> 8) };
    return state.back();
}

}
