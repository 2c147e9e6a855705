#pragma once

#include "engine/scene/Node.h"
#include "game/assets/AssetToken.h"
#include "game/base/Resources.h"
#include "game/ui/animation/ActionSlot.h"

#include <array>

namespace engine {
class Label;
}

namespace korvan {

class BikeAssetFeature;
class BikeEnemy;

// The marks of an enemy's raised defence and of its shield, each with its amount. They ride on the enemy's picture,
// mirrored with it, so that they always read the right way.
class EnemyBuffMarks {
public:
    static void getRequiredContentAssets(AssetNames& files, const BikeAssetFeature& features);

    explicit EnemyBuffMarks(AssetToken token)
        : token(std::move(token))
    {
    }

    // Shows a mark whose buff is new or has changed, and hides one whose buff has gone.
    void update(float seconds, BikeEnemy& enemy, engine::Node& picture, bool isMirrored);

    void moveTo(engine::Node& picture, bool isMirrored);
    void setMirrored(bool isMirrored);
    // The picture has gone, and the marks with it.
    void forget() { marks = {}; }

private:
    struct Mark {
        engine::Ref<engine::Node> plate;
        engine::Label* amount = nullptr;
        ActionSlot fade;
    };

    Mark createMark(Resources::Image plate) const; // hidden, and not yet on the picture

    AssetToken token;
    std::array<Mark, 2> marks;
};

}
