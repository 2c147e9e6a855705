#pragma once

#include "engine/scene/Layer.h"
#include "game/assets/AssetToken.h"
#include "game/ui/animation/EffectSlot.h"

namespace korvan {

class BikeAssetFeature;

// The backdrop that plays once when another player's skill or transformation arrives.
class BikeMultiSkillBackgroundLayer : public engine::Layer {
public:
    static void getRequiredContentAssets(AssetNames& names, const BikeAssetFeature& features);

    static engine::Ref<BikeMultiSkillBackgroundLayer> create(const AssetToken& token);
    bool init(const AssetToken& token);

    // Takes the place of one that still plays.
    void showMultiSkillBackground(bool transformation);
    void updateMultiSkillBackground(float dt);

private:
    AssetToken token;
    EffectSlot backgroundNode;
};

}
