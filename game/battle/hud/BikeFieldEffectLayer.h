#pragma once

#include "engine/scene/Layer.h"
#include "game/assets/AssetToken.h"
#include "game/ui/animation/ActionSlot.h"
#include "game/ui/animation/EffectSlot.h"

namespace korvan {

// The animation and the particles of the field buff in force. They leave when the buff has ended, and the next pair
// waits until they have.
class BikeFieldEffectLayer : public engine::Layer {
public:
    static engine::Ref<BikeFieldEffectLayer> create(const AssetToken& token)
    {
        return engine::create<BikeFieldEffectLayer>(token);
    }
    // Takes up the field of a resumed battle.
    bool init(const AssetToken& token);

    void update(float seconds) override;

    void setEffect(const std::string& path);
    void setParticle(const std::string& path) { pendingParticle = path; }

    // Not in lightweight mode.
    void show();
    void hide() { setVisible(false); }
    void hideAfterWait(float seconds);

private:
    void addEffect(const std::string& path);
    void addParticle(const std::string& path);
    void removeEffect();

    AssetToken token;
    EffectSlot effect;
    Node* particle = nullptr;
    std::string pendingEffect;
    std::string pendingParticle;
    ActionSlot wait;
    ActionSlot particleFade;
    bool isExiting = false;
};

}
