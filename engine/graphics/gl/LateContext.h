#pragma once

#include <functional>

namespace engine::gl {

// For a host that may never draw, and whose context takes long to open: `open` is called before the first drawing, on
// its thread. Until then programs aren't compiled. Null takes back what hasn't been called.
void openContextLater(std::function<void()> open);

bool isContextAwaited();

// Opens the context that is still awaited, if there is one.
void openAwaitedContext();

}
