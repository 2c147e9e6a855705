#pragma once

#include <functional>

namespace korvan {

// Says that the application is too old, and opens its page in the store.
void showUpdateRequired(std::function<void()> onClosed);

}
