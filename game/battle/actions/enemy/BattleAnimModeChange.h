#pragma once

#include "game/battle/actions/enemy/BattleAnimEnemyBase.h"
#include "game/battle/actions/swap/PictureSwap.h"

namespace korvan {

// The enemy turns into another: its next HP phase, or the form that the skill names. It comes to rest, the camera
// closes in, the pictures are swapped, and only then the enemies. The three kinds differ by one row of a table.
class BattleAnimModeChange : public BattleAnimEnemyBase {
public:
    using BattleAnimEnemyBase::BattleAnimEnemyBase;

protected:
    bool updateSubject(float seconds) override;
    bool updateTarget(float seconds) override;

private:
    void startSinking();
    void startSwap();
    void onSwapEvent(const std::string& event);
    void startZoomOut();
    std::shared_ptr<BikeEnemy> findNewEnemy() const;
    void changeEnemy() const;

    engine::Ref<PictureSwap> swap;
    Effect sinking;
    Effect zoomingOut;
};

using BattleAnimModeChangeCutIn = BattleAnimModeChange;
using BattleAnimModeChangeStay = BattleAnimModeChange;
using BattleAnimModeChangeSwitch = BattleAnimModeChange;

}
