#pragma once

#include <cstdint>

namespace storvex {

// The paid currency that a player holds: bought, given, and the total as the service reports it.
class Balance {
public:
    Balance() = default;
    Balance(int64_t charge, int64_t free, int64_t total)
        : bought(charge)
        , given(free)
        , all(total)
    {
    }

    int64_t charge() const { return bought; }
    int64_t free() const { return given; }
    int64_t total() const { return all; }

private:
    int64_t bought = 0;
    int64_t given = 0;
    int64_t all = 0;
};

}
