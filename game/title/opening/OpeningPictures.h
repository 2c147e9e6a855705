#pragma once

#include "game/assets/AssetToken.h"

#include <functional>

// The two picture stories around the opening's battle. Each plays over the running scene and stays on it.
namespace korvan::openingPictures {

using Callback = std::function<void()>;

// About 13 seconds. `playMusic` is called as the first picture appears.
void playBeforeBattle(const AssetToken& token, Callback playMusic, Callback onEnd);

// About 19 seconds.
void playAfterBattle(const AssetToken& token, Callback onEnd);

}
