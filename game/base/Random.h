#pragma once

#include <array>
#include <cstdint>

namespace korvan {

// The shared random numbers of the screens (xorshift128). Draws take no lock: engine thread only.
class Random {
public:
    using State = std::array<uint32_t, 4>;

    // Seeded by the system on first use.
    static Random* getInstance();

    explicit Random(const State& seed)
        : state(seed)
    {
    }

    // A number between the two, both included, whichever is the larger.
    int getRandomInt(int oneEnd, int otherEnd);

private:
    uint32_t next();

    State state;
};

}
