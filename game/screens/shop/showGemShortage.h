#pragma once

#include "game/assets/AssetToken.h"

#include <functional>

namespace korvan {

// Says that the player has too few gems. Its OK button leads to where they are sold.
void showGemShortage(const AssetToken& token);

// The same after a question, which has dimmed the screen already: neither the notice nor the shop dims it again.
void showGemShortageAfterQuestion(const AssetToken& token, std::function<void()> onClosed = {});

}
