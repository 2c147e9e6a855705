#pragma once

#include "engine/scene/Layer.h"
#include "game/assets/AssetToken.h"
#include "game/ui/animation/EffectSlot.h"

namespace korvan {

class BikeAssetFeature;
class BikeBattleAction;
class BikeKanban;

// The full-screen cut-in that announces a unit's or an artifact's skill, or an enemy's interrupt.
class SpecialSkillAnimLayer : public engine::Layer {
public:
    static engine::Ref<SpecialSkillAnimLayer> create(const AssetToken& token)
    {
        return engine::create<SpecialSkillAnimLayer>(token);
    }
    bool init(const AssetToken& token);

    static void getRequiredAssets(AssetNames& files);
    static void getRequiredContentAssets(AssetNames& files, const BikeAssetFeature& features);

    // `onEnd` runs once, also when the animation is missing. A cut-in that still plays is replaced.
    void startSkillCutIn(const std::shared_ptr<BikeBattleAction>& action, std::function<void()> onEnd);

    // To be called every frame: the signboard may stay beyond the cut-in's end.
    void updateSpecialSkillLayer(float seconds);

    bool isCutInActive() const { return cutIn.isPlaying(); }
    // Takes picture, signboard and animation away, and reports no end.
    void cancelCutIn();

private:
    struct Actor;

    void showSignboard(const Actor& actor);
    void followCutIn();

    AssetToken token;
    EffectSlot cutIn;
    Node* pictureSprite = nullptr;
    BikeKanban* signboard = nullptr;
    bool isBigPicture = false;
    bool isEnemySide = false;
};

}
