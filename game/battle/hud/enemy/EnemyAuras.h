#pragma once

#include "engine/scene/Node.h"
#include "game/assets/AssetToken.h"

#include <functional>

namespace korvan {

class BikeAssetFeature;

// The glow around an enemy while it charges a skill, and another while that skill can interrupt the party. Both hang
// beside the enemy's picture, and whoever moves that moves them along.
class EnemyAuras {
public:
    static constexpr float SIZE = 2;

    static void getRequiredContentAssets(AssetNames& files, const BikeAssetFeature& features);

    explicit EnemyAuras(AssetToken token)
        : token(std::move(token))
    {
    }

    void showCharge(engine::Node& enemy, engine::Point place, bool isLongDistance);
    void showInterrupt(engine::Node& enemy, engine::Point place);
    void hideCharge();
    void hideInterrupt();
    bool isInterruptVisible() const { return interrupt && interrupt->isVisible(); }

    void moveTo(engine::Point place);
    void forEachVisible(const std::function<void(engine::Node&)>& call) const;
    // The enemy has gone, and the auras with it.
    void forget() { charge = interrupt = nullptr; }

private:
    AssetToken token;
    engine::Node* charge = nullptr;
    engine::Node* interrupt = nullptr;
};

}
