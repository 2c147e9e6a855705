/*
 * Holds at most one function that opens the context, until it is called or replaced.
 */
#include "engine/graphics/gl/LateContext.h"

#include <utility>

namespace engine::gl {

namespace {
std::function<void()> opener;
}

void openContextLater(std::function<void()> open)
{
    opener = std::move(open);
}

bool isContextAwaited()
{
    return opener != nullptr;
}

void openAwaitedContext()
{
    // Emptied before the call, so that opening can't start again from within itself.
    if (const auto open = std::exchange(opener, nullptr))
        open();
}

}
