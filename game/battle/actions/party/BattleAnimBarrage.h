#pragma once

#include "game/battle/actions/party/BattleAnimUnitBase.h"

namespace korvan {

// A unit keeps firing while hit after hit lands, each with its own draws and its own small label; then the total is
// shown. The ride waits meanwhile, and the other players hear only of the total.
class BattleAnimBarrage : public BattleAnimUnitBase {
public:
    using BattleAnimUnitBase::BattleAnimUnitBase;

protected:
    bool updateSubject(float seconds) override;
    bool updateTarget(float seconds) override;

private:
    static constexpr float HIT_INTERVAL = 0.1f;

    // The places in the effect's list of target sounds.
    enum HitSound : size_t { PLAIN_HIT, CRITICAL_HIT, MISSED_HIT, TOTAL };

    void startFiring(const std::string& file);
    void setUpParameter();
    bool updateTargetByAttack(float seconds);
    void playHit();
    void showTotal();
    void playHitSound(HitSound sound) const;
    bool areAllHitsDone() const { return hitsDone == hitCount; }

    int hitCount = 1;
    int hitsDone = 0;
    int hitsLanded = 0;
    int totalDamage = 0;
    float sinceLastHit = HIT_INTERVAL;
    bool isTotalShown = false;
    std::array<Point, 8> hitPositions;
};

}
