#pragma once

#include "game/battle/rules/BattleRecords.h"
#include "game/battle/rules/party/SoulGaugeState.h"

namespace korvan {

class SoulGaugeBar;

// Fills the party's soul gauge, and drains it while a unit is transformed. The numbers lie in the battle state, so that
// they are saved with it; this only keeps the rules and tells the bar, if there is one.
class SoulGaugeController {
public:
    static std::shared_ptr<SoulGaugeController> create() { return std::make_shared<SoulGaugeController>(); }
    static constexpr int getMaxSoulGaugeCount() { return 1000; }

    // The bar is borrowed, and may be null.
    void setSoulGaugeNode(SoulGaugeBar* node);

    // Points count only while the gauge is charging. All but those of a unit's gauge skill count half as much again in
    // the last battle.
    void addCountByNormalAttack(bool isCritical) const { addCount(isCritical ? 4 : 2, false, true); }
    void addCountByPlayerSkillDamage(bool isCritical) const { addCount(isCritical ? 10 : 5, true, true); }
    void addCountByPlayerSkill(const std::shared_ptr<const BikeUnit>& unit) const;
    void addCountByUnitSkill(int amount) const { addCount(amount, true, false); }
    void addCountByEnemySkill(int skillWait, bool wasCut) const;
    void addCountByChainUp(int steps) const { addCount(steps, false, true); }
    void addCountByFever() const { addCount(100, true, true); }
    void addCountByEnemyDead() const { addCount(100, true, true); }
    void addCount(int amount, bool playEffect, bool boostInLastBattle) const;

    void pushTransformationToQueue() const { changeState(SoulGaugeState::QUEUED); }
    void execTransformation() const { changeState(SoulGaugeState::TRANSFORMED); }
    void returnToBeforeTransformation() const;
    void revertStatusToTransformationReady() const { changeState(SoulGaugeState::READY); }
    void changeState(SoulGaugeState state) const;

    // Runs a transformation's time down, and queues its end.
    void update(float seconds) const;

    // Points, or seconds while a unit is transformed.
    int getSoulGaugeValue() const;
    int getSoulGaugeMaxValue() const;
    int getSoulGaugeValueRatio() const; // in percent

private:
    void becomeReady() const;
    void showValue(float duration) const;

    SoulGaugeBar* bar = nullptr;
};

}
