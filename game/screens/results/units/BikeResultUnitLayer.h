#pragma once

#include "engine/scene/Layer.h"
#include "game/assets/AssetToken.h"
#include "game/battle/rules/formulas/RunBonuses.h"
#include "game/platform/sound/CountingSound.h"
#include "game/screens/results/shared/RollingNumber.h"
#include "game/ui/layout/LayoutLoaderNode.h"

namespace engine {
class Label;
}

namespace korvan {

class BikeQuest;
class BikeResultUnitNode;

// The party that rode, each unit with its bar, under the experience that every one of them gets.
class BikeResultUnitLayer : public engine::Layer {
public:
    using Callback = std::function<void()>;
    using Quest = std::shared_ptr<BikeQuest>;

    static engine::Ref<BikeResultUnitLayer> create(const AssetToken& token, const Quest& quest, bool isTraining)
    {
        return engine::create<BikeResultUnitLayer>(token, quest, isTraining);
    }
    static void getRequiredAssets(AssetNames& files);
    static void getRequiredContentAssets(AssetNames& files, const Quest& quest);
    bool init(const AssetToken& token, const Quest& quest, bool isTraining);

    void startAnimation(Callback onEnd);
    void playEndAnimation(Callback onHidden);

    void update(float seconds) override;

private:
    enum Tag { CAPTION = 1, EXPERIENCE = 3, STREAK = 11, BONUS, TICKET_ICON, TICKET_LABEL, TRAINING };

    void addUnits(const AssetToken& token, const BikeQuest& quest);
    void startCounting();
    void onUnitDone();
    engine::Label* label(Tag tag) const;

    engine::Ref<LayoutLoaderNode> layout;
    RunBonuses bonuses;
    int total = 0;
    RollingNumber experience;
    RollingNumber bonus;
    std::vector<BikeResultUnitNode*> units;
    size_t unitsDone = 0;
    Callback onEnded;
    CountingSound ticking;
};

}
