#pragma once

namespace autoasset {

// How the transfer of a file has ended.
struct Arrival {
    Arrival(bool isIntact, bool isDamaged = false)
        : isIntact(isIntact)
        , isDamaged(isDamaged)
    {
    }

    operator bool() const { return isIntact; }

    bool isIntact;
    bool isDamaged; // it came whole, but isn't what the list says: the host's own copy may be so
};

}
