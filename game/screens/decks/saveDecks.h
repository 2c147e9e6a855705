#pragma once

#include "game/base/Json.h"

#include <functional>

namespace korvan {

// Gives the server the player's decks, and which of them is the current one. The device follows with the answer.
void saveDecks(const JsonPtr& box, const std::string& currentDeckId, std::function<void()> onSaved,
    std::function<void()> onFailed = {});

}
