#pragma once

#include "game/ui/dialogs/CommonDialog.h"

#include <functional>
#include <string>

namespace korvan {

// A message whose only way on is its OK button. `onClosed` runs once it has gone.
engine::Ref<CommonDialog> createNotice(const std::string& message, std::function<void()> onClosed);
void showNotice(const std::string& message, std::function<void()> onClosed);

// Says that the application is too old, and opens its page in the store.
void showUpdateRequired(std::function<void()> onClosed);

}
