/*
 * Builds a tween that turns progress into a frame index: with 4 frames, 0.5 gives frame 2, and 1
 * gives 4, which is clamped to 3.
 */
#include "engine/graphics/FrameAnimation.h"

#include "engine/actions/Actions.h"
#include "engine/graphics/nodes/Sprite.h"

namespace engine::actions {

Ref<Action> animate(std::vector<Ref<SpriteFrame>> frames, float secondsPerFrame)
{
    auto count = static_cast<float>(frames.size());
    return tween(secondsPerFrame * count, [frames = std::move(frames), count](Node& node, float progress) {
        auto* sprite = dynamic_cast<Sprite*>(&node);
        // Without frames the clamp's upper bound would be -1, below its lower one, so emptiness is
        // tested first.
        if (sprite && !frames.empty())
            sprite->setFrame(frames[static_cast<size_t>(std::clamp(progress * count, 0.f, count - 1))]);
    });
}

}
