#pragma once

namespace korvan {

// An answer that got lost leaves the device in doubt about what the server has carried out. Before the next call it
// then fetches all of the player's data anew, and counts that here, as does whoever else fetches it beneath open
// screens. `followRefetches` tells those. For the engine thread: whoever looks in the same frame must see the same
// count, or a screen could read what is yet to be put right.
class Refetch {
public:
    static int getCount() { return count; }
    static void noteDone() { ++count; }

private:
    static inline int count = 0;
};

}
