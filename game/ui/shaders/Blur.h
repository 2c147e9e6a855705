#pragma once

#include "engine/graphics/nodes/Sprite.h"
#include "game/assets/AssetToken.h"

#include <span>

namespace korvan {

// A Gaussian blur for sprites. Its program's two texts are assets.
class Blur {
public:
    static void getRequiredAssets(AssetNames& files);

    // Fills the x of each point, from the centre outwards. With every weight but the centre's counted twice, they sum
    // to 1.
    static void calculateGaussianWeights(std::span<engine::Point> weights);

    // Has the sprite drawn blurred from now on: `radius` samples to each side, `direction` pixels apart. False, and no
    // change, when the program can't be built.
    static bool toBlur(engine::Sprite& sprite, engine::Point pixelSize, engine::Point direction, int radius,
        std::vector<engine::Point> weights, const AssetToken& token);

    // A blurred copy, as cheap to draw as any sprite. The original is used up: it is left moved, flipped and blurred.
    // Null for an empty sprite.
    static engine::Ref<engine::Sprite> createBlur(engine::Sprite& sprite, const AssetToken& token);
};

}
