#pragma once

#include "engine/scene/Layer.h"
#include "game/assets/AssetToken.h"
#include "game/base/Resources.h"

namespace korvan {

// The glow that covers the stage's background while fever lasts. Raids have a second look for their boost time.
class BikeFeverBackgroundLayer : public engine::Layer {
public:
    static void getRequiredAssets(AssetNames& names);

    static engine::Ref<BikeFeverBackgroundLayer> create(const AssetToken& token);
    bool init(const AssetToken& token);

    // The stage's background is hidden for as long as it is wholly covered.
    void showFeverBackground(bool boost);
    void hideFeverBackground(engine::Node* stageBackground);
    void updateFeverBackground(engine::Node* stageBackground, float dt);

private:
    enum class State { HIDDEN, FADING_IN, SHOWN, FADING_OUT };

    struct Look {
        engine::Ref<engine::Node> sprite;
        engine::Ref<engine::Node> animation; // null in the lightweight mode

        void show(bool isVisible, float share) const;
    };

    bool load(Look& look, const AssetToken& token, Resources::Image picture, Resources::QAV animation);
    const Look& getLook() const { return isBoost ? boostLook : feverLook; }

    Look feverLook;
    Look boostLook;
    State state = State::HIDDEN;
    float elapsed = 0;
    bool isBoost = false;
};

}
