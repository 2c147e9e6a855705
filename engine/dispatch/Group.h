#pragma once

#include "engine/dispatch/Queue.h"

#include <memory>

namespace engine {

// Fans work out over the processor's cores and waits for all of it.
// The waiter runs the group's own pending blocks, and no others, so groups nest without starving each other.
class Group {
public:
    Group();
    Group(const Group&) = delete;
    Group& operator=(const Group&) = delete;
    ~Group() { wait(); }

    // From any thread, also from one of the group's blocks.
    void async(Block block);

    void wait();

    // How many blocks of one group run at once, the waiter's included.
    static int getWidth();

private:
    struct Work;
    std::shared_ptr<Work> work;
};

}
