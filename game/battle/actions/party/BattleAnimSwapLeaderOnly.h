#pragma once

#include "game/battle/actions/party/BattleAnimUnitBase.h"

namespace korvan {

// An effect that stays on the party's side: the leader comes back, and the effect plays on it. An item starts as the
// leader sets out, so that the ride doesn't wait for it.
class BattleAnimSwapLeaderOnly : public BattleAnimUnitBase {
public:
    using BattleAnimUnitBase::BattleAnimUnitBase;

protected:
    bool updateSwitchLeader(float seconds) override;
    bool updateSubject(float seconds) override;

private:
    bool isItem() const;
    void playSubjectEffect();

    bool takesTime = false;
};

// The same under the name of another step.
class BattleAnimUnitOnly : public BattleAnimSwapLeaderOnly {
public:
    using BattleAnimSwapLeaderOnly::BattleAnimSwapLeaderOnly;

private:
    bool updateSwitchSubject(float seconds) override { return BattleAnimSwapLeaderOnly::updateSwitchLeader(seconds); }
    bool updateSwitchLeader(float) override { return false; }
};

}
