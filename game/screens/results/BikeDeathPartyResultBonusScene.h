#pragma once

#include "game/app/SceneBase.h"
#include "game/assets/AssetToken.h"
#include "game/platform/sound/CountingSound.h"
#include "game/screens/results/shared/ExperienceCount.h"
#include "game/screens/results/shared/RollingNumber.h"
#include "game/ui/layout/LayoutLoaderNode.h"

namespace engine {
class Label;
}

namespace korvan {

class BikeDeathPartyResultUnitNode;
class DeathPartyCurrent;

// What ending an opponent's streak has brought: coins, experience, and experience for the units of the deck, one after
// the other. It counts from what DeathPartyResult has kept to what the player has now. The tap after that leads on.
class BikeDeathPartyResultBonusScene : public SceneBase {
public:
    static void getRequiredAssets(AssetNames& files);
    static void getRequiredContentAssets(AssetNames& files);

    // Without a callback it leads home.
    static engine::Ref<BikeDeathPartyResultBonusScene> create(const AssetToken& token, Callback onFinished)
    {
        return engine::create<BikeDeathPartyResultBonusScene>(token, std::move(onFinished));
    }
    bool init(const AssetToken& token, Callback onFinished);

    // The scene is hidden until then.
    void startAnimation();

    void update(float seconds) override;

private:
    enum class Count { NONE, SC1, EXPERIENCE, UNITS };

    void addUnits();
    void startSc1();
    void updateShizuku(float seconds);
    void startExperience();
    void updateProgressBar(float seconds);
    void showExperience();
    void playRankUp();
    void startUnits();
    void updateUnitExp(float seconds);
    bool onTouched();
    engine::Label* label(int tag) const;

    Callback onFinished;
    std::shared_ptr<DeathPartyCurrent> duel; // as it was before the result
    engine::Ref<LayoutLoaderNode> layout;
    std::vector<BikeDeathPartyResultUnitNode*> units;

    Count counting = Count::NONE;
    bool isWaitingForTap = false;
    RollingNumber sc1;
    ExperienceCount experience;
    double gainedExperience = 0;
    RollingNumber unitExperience;
    CountingSound ticking;
};

}
