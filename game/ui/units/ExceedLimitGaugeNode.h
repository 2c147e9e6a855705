#pragma once

#include "engine/timeline/QAVNode.h"
#include "game/assets/AssetToken.h"
#include "game/ui/layout/LayoutLoaderNode.h"

#include <functional>

namespace korvan {

class Unit2;

// A unit's limit breaks as a row of capsules, one for each that it may reach. On a page about the unit those reached
// glow; beside a choice of materials they are plain, and the ones that the materials would add show too.
class ExceedLimitGaugeNode : public engine::Node {
public:
    static constexpr int MOST_RANKS = 4;

    // Without a unit it has all four capsules.
    static engine::Ref<ExceedLimitGaugeNode> create(const AssetToken& token, const std::shared_ptr<Unit2>& unit)
    {
        return engine::make<ExceedLimitGaugeNode>(token, unit);
    }
    static void getRequiredAssets(AssetNames& files);
    ExceedLimitGaugeNode(const AssetToken& token, const std::shared_ptr<Unit2>& unit);

    void setValue(bool isForEnhancement, int rank);
    int getValue() const { return value; }
    // How many more the materials would add, once the value is set.
    void setMaterialValue(int count);

    // A flash over the capsule of a newly reached rank. The callback comes when it is at its brightest.
    void playLimitBreakIndicatorFlash(int rank);
    void stopLimitBreakIndicatorFlash();
    void setShowIndicatorCallback(std::function<void()> callback) { showIndicatorCallback = std::move(callback); }

private:
    void initializeGlowCapsule(engine::Node* capsule);

    AssetToken token;
    engine::Ref<LayoutLoaderNode> layout;
    std::vector<engine::Ref<engine::QAVNode>> flashNodes;
    std::function<void()> showIndicatorCallback;
    int maxLimitBreak = MOST_RANKS;
    int value = 0;
};

}
