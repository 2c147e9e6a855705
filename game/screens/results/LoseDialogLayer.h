#pragma once

#include "engine/scene/Layer.h"
#include "game/assets/AssetToken.h"
#include "game/base/Lock.h"
#include "game/base/Resources.h"
#include "game/battle/scene/EndScreens.h"
#include "game/ui/animation/EffectSlot.h"

namespace korvan {

class ContinueDialog;
class RaidRescueDialog;

// Lies over a lost ride: plays the defeat and asks the player how to go on. It decides nothing about the run: each
// answer goes to the battle scene, which takes the screen away.
class LoseDialogLayer : public engine::Layer {
public:
    using Callback = std::function<void()>;

    static void getRequiredAssets(AssetNames& names);
    // A LoseTimeUpLayer when the run's time is up.
    static engine::Ref<LoseDialogLayer> create(const AssetToken& token, const LoseScreen& screen);
    LoseDialogLayer();
    bool init(const AssetToken& token, const LoseScreen& screen);

    const LoseScreen& getScreen() const { return screen; }

    void onEnter() override;
    void onExit() override;
    void update(float seconds) override;

protected:
    ~LoseDialogLayer() override;

    // Plays the defeat, unless the player has seen it, and leads to `showContinueDialog`.
    virtual void begin();
    // The next step that suits the run.
    void showContinueDialog();

    AssetToken token;
    LoseScreen screen;

private:
    void playText(Resources::QAV text, Callback onEnd);
    void showGameOverAnimation();
    void offerRescue();
    void giveUpRaid();
    void continueRun();
    void confirmGivingUp();

    EffectSlot text;
    engine::Ref<ContinueDialog> continueDialog;
    engine::Ref<RaidRescueDialog> rescueDialog; // while it asks
    bool hasBegun = false;
    Lock lock; // what follows from the continue dialog lies over it
};

}
