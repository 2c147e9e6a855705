#pragma once

#include <functional>

namespace korvan {

class SceneBase;

// Asks about all that the player may regret, one question after the other, and last about the price. `onRefused`
// follows any answer but Yes.
void askToEnhance(SceneBase& scene, int price, std::function<void()> onAgreed, std::function<void()> onRefused);

}
