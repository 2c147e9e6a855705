#pragma once

#include "game/assets/AssetToken.h"
#include "game/battle/rules/MultiResultScoreParams.h"
#include "game/platform/sound/CountingSound.h"
#include "game/screens/results/shared/RollingNumber.h"
#include "game/ui/layout/LayoutLoaderNode.h"

#include <array>

namespace korvan {

class Unit2;

// One rider's leader over their share in a run, which counts up and then earns its badges.
class MultiResultScoreNode : public engine::Node {
public:
    using Callback = std::function<void()>;
    using Unit = std::shared_ptr<Unit2>;

    // A null unit leaves its place empty.
    static engine::Ref<MultiResultScoreNode> create(
        const AssetToken& token, const MultiResultScoreParams& score, const Unit& leader)
    {
        return engine::create<MultiResultScoreNode>(token, score, leader);
    }
    static void getRequiredAssets(AssetNames& files);
    bool init(const AssetToken& token, const MultiResultScoreParams& score, const Unit& leader);

    // Only one that calls back can be heard.
    void startAnimation(Callback onEnd);

    void update(float seconds) override;

private:
    void showNumbers() const;
    void showAchivement();
    void playBadge(int place, const char* label, Callback onEnd) const;

    AssetToken token;
    MultiResultScoreParams score;
    engine::Ref<LayoutLoaderNode> layout;
    std::array<RollingNumber, 3> numbers;
    float countUpTime = 0;
    CountingSound ticking;
    Callback onEnded;
};

}
