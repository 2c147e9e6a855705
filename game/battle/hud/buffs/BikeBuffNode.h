#pragma once

#include "game/assets/AssetToken.h"
#include "game/battle/hud/buffs/BuffLook.h"
#include "game/battle/hud/faces/ExpiryBlink.h"
#include "game/ui/animation/EffectSlot.h"

namespace engine {
class Label;
class Sprite;
}

namespace korvan {

class LayoutLoaderNode;

// The icon of one buff. It starts empty, and changes only the parts in which a new look differs from the last.
class BikeBuffNode : public engine::Node {
public:
    static void getRequiredAssets(AssetNames& names);
    static engine::Ref<BikeBuffNode> create(const AssetToken& token) { return engine::create<BikeBuffNode>(token); }
    bool init(const AssetToken& token);

    // Given the buff too, the icon blinks when that is about to run out.
    void show(const BuffLook& look, const std::shared_ptr<BikeBuff>& buff = nullptr);
    // Both empty it; the second in a puff.
    void reset();
    void vanish();
    void stopVanishing() { vanishEffect.clear(); }

    void updateBuffNode(float seconds);

    const std::optional<BuffLook>& getLook() const { return shown; }
    const std::shared_ptr<BikeBuff>& getCurrentBuff() const { return currentBuff; }
    bool isRemoveing() const { return vanishEffect.isPlaying(); }

private:
    void setParts(const BuffLook& look);
    void setBrightness(float share);

    AssetToken token;
    std::optional<BuffLook> shown;
    std::shared_ptr<BikeBuff> currentBuff;
    LayoutLoaderNode* content = nullptr;
    engine::Sprite* icon = nullptr;
    engine::Sprite* elementBadge = nullptr;
    engine::Sprite* arrow = nullptr;
    engine::Label* periodLabel = nullptr;
    engine::Label* ratioLabel = nullptr;
    ExpiryBlink blink;
    EffectSlot vanishEffect;
};

}
