#pragma once

#include "game/platform/CallbackSlot.h"

#include <string>

namespace storvex {

using FailureCallback = std::function<void(int code, const std::string& message)>;

// The code of a failure that isn't the service's own: it couldn't be asked, or its answer couldn't be read.
inline constexpr int NO_ANSWER = 0;

// The two callbacks that wait for the answer of one operation. The next call of that operation replaces them.
template <class... Results>
struct PendingAnswer {
    korvan::CallbackSlot<Results...> success;
    korvan::CallbackSlot<int, const std::string&> failure;
};

}
