#pragma once

#include <functional>

namespace korvan {

// The way on from a duel's result: by the duel profile for who had invited the other, and without a callback home.
void leaveDuelResult(bool wasHost, std::function<void()> onFinished);

}
