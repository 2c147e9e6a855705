#pragma once

#include "game/battle/actions/party/BattleAnimUnitBase.h"

namespace korvan {

// A unit or an artifact lays a field over the battle: it gives off its light, an overlay may cross the screen, and the
// field stays behind as the performer leaves.
class BattleAnimUnitField : public BattleAnimUnitBase {
public:
    using BattleAnimUnitBase::BattleAnimUnitBase;

protected:
    bool updateSubject(float seconds) override;
    bool updateBullet(float seconds) override;
    bool updateTarget(float seconds) override;

private:
    void showField() const;

    bool isEffectPlaying = false;
};

}
