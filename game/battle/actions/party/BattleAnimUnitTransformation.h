#pragma once

#include "game/battle/actions/party/BattleAnimAttack.h"
#include "game/battle/actions/swap/PictureSwap.h"

namespace korvan {

// A unit takes its other form when the soul gauge fires, or returns from it: the pictures are swapped first, and then
// the units in the party and on the HUD.
class BattleAnimUnitTransformation : public BattleAnimAttack {
public:
    BattleAnimUnitTransformation(AssetToken token, const BattleAnimRendererArgs& args);

    // The transformation's music at once. In a run the scene sees to that, when the action has asked it to.
    void changeBgm() const;

protected:
    ~BattleAnimUnitTransformation() override;

    bool updateSubject(float seconds) override;
    bool updateTarget(float seconds) override;

private:
    void startSinking();
    void startSwap();
    void onSwapEvent(const std::string& event);
    void showTargetUnit();
    void playJingle();
    void showForm() const;

    bool isReturn;
    std::shared_ptr<BikeUnit> subjectUnit;
    std::shared_ptr<BikeUnit> targetUnit; // null when the unit has no such form: then nothing changes
    engine::Ref<PictureSwap> swap;
    bool isSwapStarted = false;
    bool isTargetShown = false;
    bool isMusicHeldDown = false; // and no jingle will bring it back
};

class BattleAnimUnitFinishTransformation : public BattleAnimUnitTransformation {
public:
    using BattleAnimUnitTransformation::BattleAnimUnitTransformation;

protected:
    bool updateSwitchSubject(float seconds) override;
};

}
