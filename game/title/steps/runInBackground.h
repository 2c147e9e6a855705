#pragma once

#include "engine/dispatch/Queue.h"

#include <type_traits>

namespace korvan {

// Runs blocking `work` on a queue, and then `onDone`, with its result if it has one, on the engine thread.
// The work must not touch a screen, and `onDone` knows its own through `whileAlive`.
template <class Work, class Callback>
void runInBackground(engine::Queue& queue, Work work, Callback onDone)
{
    queue.async([work, onDone] {
        if constexpr (std::is_void_v<std::invoke_result_t<Work>>) {
            work();
            engine::engineQueue().async(onDone);
        } else {
            engine::engineQueue().async([onDone, result = work()] { onDone(result); });
        }
    });
}

}
