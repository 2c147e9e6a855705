#pragma once

#include <functional>

namespace korvan {

// Calls an optional callback. It runs from a copy, so it may replace itself or destroy whatever holds it.
template <class... Parameters, class... Arguments>
void callIfSet(std::function<void(Parameters...)> callback, Arguments&&... arguments)
{
    if (callback)
        callback(std::forward<Arguments>(arguments)...);
}

}
