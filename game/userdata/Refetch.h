#pragma once

namespace korvan {

// An answer that got lost leaves the device in doubt about what the server has carried out. Before the next call it
// then fetches all of the player's data anew, and counts that here. `followRefetches` tells the screens. For the engine
// thread: whoever looks in the same frame must see the same count, or a screen could read what is yet to be put right.
class Refetch {
public:
    static int getCount() { return count; }
    static void noteDone()
    {
        ++count;
        noteOverwrite();
    }

    // New master data brings all of the player's data along, too, and so does a payment that the server has credited by
    // itself. That puts nobody in doubt, so the screens below stay as the player has left them; only `UnsavedChange`
    // follows.
    static int getOverwriteCount() { return overwriteCount; }
    static void noteOverwrite() { ++overwriteCount; }

private:
    static inline int count = 0;
    static inline int overwriteCount = 0;
};

}
