#pragma once

#include "engine/base/Ref.h"
#include "game/assets/AssetToken.h"

#include <array>
#include <functional>

namespace engine {
class Node;
class QAVNode;
class Sprite;
}

namespace korvan {

// What the opening's script does to the running battle. It begins in a light, frost and ice come with the enemy's
// changes, and in the end the ride slows down, stands still and falls to pieces.
class OpeningBattle {
public:
    using Callback = std::function<void()>;

    void playIn(const AssetToken& token, engine::Node& hudEffectLayer);

    // The frost of the first and the second change; null for any other. It takes the earlier one's place, and slows
    // down with the ride.
    engine::Ref<engine::Node> createFrost(const AssetToken& token, int change);

    // Each frame of the ride, with the distance ridden in it.
    void slidePillars(const AssetToken& token, engine::Node& background, float distance);

    void slowDown(Callback onStopped);
    void playNoise(const AssetToken& token, Callback onEnd);
    void playCollapse(const AssetToken& token, Callback onEnd);
    static void fadeToBlack(Callback onEnd);

private:
    void setRate(float newRate);
    void addPillars(const AssetToken& token, engine::Node& background);

    float rate = 1;
    engine::WeakRef<engine::QAVNode> frost;
    std::array<engine::WeakRef<engine::Sprite>, 3> pillars;
};

}
