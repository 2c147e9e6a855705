#pragma once

#include "game/battle/actions/party/BattleAnimUnitBase.h"

namespace korvan {

// An action of the party that reaches the enemy: a wind-up, a bullet, and on its arrival a hit, a debuff or a
// counteract. Then the performer leaves.
class BattleAnimAttack : public BattleAnimUnitBase {
public:
    using BattleAnimUnitBase::BattleAnimUnitBase;

protected:
    // How one of several hits of an action differs from a single one.
    struct Aim {
        float scale = 1;
        Point fromOffset;
        Point toOffset;
        bool isFirst = true; // only the first has the voice and brings the enemy back
        HitKind kind = SINGLE_HIT;
    };

    bool updateSubject(float seconds) override;
    bool updateBullet(float seconds) override;
    bool updateTarget(float seconds) override;

    // Shows the hit, which has landed.
    virtual void showHit();
    // What follows the arrival, by the target step's time. True while it goes on.
    virtual bool updateAftermath(float elapsed);

    void aimKnockBack();

    Aim aim;
    bool movesEnemy = false; // along `enemyPath`, in the aftermath

private:
    Point getMuzzle() const;
    Point getAimedPoint() const;
    bool fireBullets();
    bool arrive();
    void playTargetEffect();
    void playConversion();
    void layBuff();
    void pushEnemy();

    bool showsTargetEffect = false;
    bool isConverting = false;
};

// A unit's normal attack, which spends its gauge when it lands. The enemy comes back sooner than after a skill.
class BattleAnimAttackSequential : public BattleAnimAttack {
public:
    using BattleAnimAttack::BattleAnimAttack;

protected:
    bool updateTarget(float seconds) override;
    float getKnockbackTime() const override { return ATTACK_UNIT_IN_DURATION; }

private:
    void applyAttackSequentialEffect();
};

}
