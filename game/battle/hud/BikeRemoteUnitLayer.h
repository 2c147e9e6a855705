#pragma once

#include "engine/graphics/nodes/Sprite.h"
#include "engine/scene/Layer.h"
#include "game/assets/AssetToken.h"
#include "game/ui/animation/EffectSlot.h"

namespace korvan {

class BikeUnit;

// The second figure of a cut-in that several players join: the unit whose skill it is.
class BikeRemoteUnitLayer : public engine::Layer {
public:
    static engine::Ref<BikeRemoteUnitLayer> create(const AssetToken& token)
    {
        return engine::create<BikeRemoteUnitLayer>(token);
    }
    bool init(const AssetToken& token);
    static void getRequiredAssets(AssetNames& files);

    // To be called every frame, also when the room is lost.
    void updateRemoteUnitLayer(float seconds);

    // `onFinished` runs when the cut-in and the transformation's effect have both ended. While they play, a second call
    // only replaces the unit.
    void createMultiCutinQav(
        const std::shared_ptr<BikeUnit>& unit, std::function<void()> onFinished, bool isTransformation);
    void syncMultiSkillCutinQav();

    engine::Sprite* getUnitSprite() const { return unitSprite; }

private:
    void showPicture(const std::string& picture);

    AssetToken token;
    EffectSlot cutIn;
    EffectSlot transformationEffect;
    engine::Sprite* unitSprite = nullptr;
};

}
