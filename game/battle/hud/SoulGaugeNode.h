#pragma once

#include "game/assets/AssetToken.h"
#include "game/ui/widgets/ProgressBarNode.h"

namespace engine {
class Label;
class QAVNode;
}

namespace korvan {

// The bar that fills towards a transformation and drains during one. It flashes when points come, glows when it is
// full and pulses red before the end; in lightweight mode it only moves.
class SoulGaugeNode : public ProgressBarNode {
public:
    static void getRequiredAssets(AssetNames& names);

    // Takes the sprites and the place of a layout's bar, which the caller then replaces by it.
    static engine::Ref<SoulGaugeNode> createFromProgressBar(ProgressBarNode* bar, const AssetToken& token);

    void setGlow(Node* sprite) { glow = sprite; }
    void setGaugeLabel(engine::Label* label);
    // Once, when the glow is set.
    void setUpContent();

    using ProgressBarNode::setValue;
    void setValue(float value, float max, float seconds);
    void playEffect(bool withIncrement);
    void playGaugeMaxEffect();
    void playFinishSoonEffect();
    void setIsDecreasing(bool isDecreasing);

    void update(float seconds) override;
};

}
