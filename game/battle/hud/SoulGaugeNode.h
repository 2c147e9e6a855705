#pragma once

#include "game/assets/AssetToken.h"
#include "game/battle/rules/party/SoulGaugeBar.h"
#include "game/ui/animation/ActionSlot.h"
#include "game/ui/widgets/ProgressBarNode.h"

namespace engine {
class Label;
class QAVNode;
}

namespace korvan {

// The bar that fills towards a transformation and drains during one. It flashes when points come, glows when it is
// full and pulses red before the end; in lightweight mode it only moves.
class SoulGaugeNode : public ProgressBarNode, public SoulGaugeBar {
public:
    static void getRequiredAssets(AssetNames& names);

    // Takes the sprites and the place of a layout's bar; putting it there is the caller's part.
    static engine::Ref<SoulGaugeNode> createFromProgressBar(ProgressBarNode* bar, const AssetToken& token);
    // All in one: stands in for the bar in its parent, ready for use. The label may be null.
    static SoulGaugeNode* replace(ProgressBarNode* bar, const AssetToken& token, Node* glow, engine::Label* label);

    void setGlow(Node* sprite) { glow = sprite; }
    void setGaugeLabel(engine::Label* label);
    // Once, when the glow is set.
    void setUpContent();

    using ProgressBarNode::setValue;
    void setValue(float value, float max, float seconds) override;
    void playEffect(bool withIncrement) override;
    void playGaugeMaxEffect() override;
    void playFinishSoonEffect() override;
    void setIsDecreasing(bool isDecreasing) override;

    void update(float seconds) override;

private:
    // Light that is added to the bar, and what animates it.
    struct Overlay {
        Sprite* sprite = nullptr;
        ActionSlot action;
    };

    Sprite* createGaugeEffectSpriteWithBlend(engine::Color color, int z);
    void coverFill(Sprite& overlay) const;
    void startFlash(int opacity, engine::Ref<engine::Action> action);
    void startPulse(Overlay& overlay);

    AssetToken token;
    engine::Label* gaugeLabel = nullptr;
    Node* glow = nullptr;
    ActionSlot glowAction;
    Overlay flash, drain, finishSoon;
    engine::QAVNode* increment = nullptr;
};

}
