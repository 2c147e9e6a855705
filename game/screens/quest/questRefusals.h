// What bars the way to a quest on every road. A check that fails shows its dialog, which tells the player how to go on.
#pragma once

#include "engine/base/Ref.h"
#include "game/assets/AssetToken.h"

#include <functional>

namespace korvan {

class AbsDialog;

// For a player who has more units or artifacts than there is room for. It leads to more room. Null when all fit.
engine::Ref<AbsDialog> createFullBoxNotice(const AssetToken& token);

// No deck costs too much or holds an artifact that its leader can't carry, and neither box is overfull.
bool checkDecksAndBoxes(const AssetToken& token);

// The stamina covers the cost. Where a full refill would do, one is offered, and the player presses again after it.
// `onRefused` runs when the player can.
bool checkStamina(const AssetToken& token, int cost, std::function<void()> onRefused = {});

// Rides in company begin with a practice ride. The dialog offers to go there, or says what opens it.
void offerMultiplayTutorial(const AssetToken& token, std::function<void()> goThere);

}
