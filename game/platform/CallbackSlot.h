#pragma once

#include "engine/dispatch/Queue.h"

namespace korvan {

// The process-wide place of a callback for an event of the host. The event may come on any thread; the callback is
// set, cleared and run on the engine thread only.
template <class... Arguments>
class CallbackSlot {
public:
    using Callback = std::function<void(Arguments...)>;

    // Replaces the callback. An `owner` can later take back what is still its own.
    void set(Callback replacement, const void* newOwner = nullptr)
    {
        callback = std::move(replacement);
        owner = newOwner;
    }

    void release(const void* leavingOwner)
    {
        if (owner == leavingOwner)
            set(nullptr);
    }

    // Runs a copy, so the callback may replace or clear itself. An empty slot is skipped.
    void run(Arguments... arguments) const
    {
        if (const Callback copy = callback)
            copy(arguments...);
    }

    // From any thread: runs whatever the slot holds when the frame has ended.
    void post(std::decay_t<Arguments>... arguments) const
    {
        engine::mainQueue().async([=, this] { run(arguments...); });
    }

private:
    Callback callback;
    const void* owner = nullptr;
};

}
