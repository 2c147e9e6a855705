#pragma once

#include <array>
#include <cstdint>
#include <optional>
#include <random>
#include <vector>

namespace korvan {

// The shared random numbers of the screens (xorshift128), and beside them a Mersenne Twister for what the
// road draws by weight. Draws take no lock: engine thread only.
class Random {
public:
    using State = std::array<uint32_t, 4>;

    // Seeded by the system on first use.
    static Random* getInstance();

    explicit Random(const State& seed)
        : state(seed)
        , twister(seed.front())
    {
    }

    // A number between the two, both included, whichever is the larger.
    int getRandomInt(int oneEnd, int otherEnd);

    // An index into the weights; none when no weight is above 0. A negative weight counts as 0.
    std::optional<size_t> drawByWeight(std::vector<int> weights);

private:
    uint32_t next();

    State state;
    std::mt19937 twister;
};

}
