#pragma once

#include "game/battle/actions/enemy/BattleAnimEnemyBase.h"

namespace korvan {

// What the enemy's attacks share: a unit that steps in to block, and the whole target step, in which the leader is
// hit and thrown back, the party loses its HP, and the leader returns.
class BattleAnimEnemyAttackBase : public BattleAnimEnemyBase {
public:
    using BattleAnimEnemyBase::BattleAnimEnemyBase;

protected:
    // How a hit that lands looks and sounds.
    struct Impact {
        std::vector<std::string> effects;
        std::string sound; // without one, a critical hit is silent too
        bool shakesHard = false;
        bool looksCritical = false;
    };

    bool updateTarget(float seconds) override;

    virtual Impact getImpact() const { return {}; }
    // When the leader has been thrown back, just before the HP is taken.
    virtual void onKnockedBack() {}
    // The step doesn't end meanwhile.
    virtual bool isStillAttacking() const { return false; }

    // Creates the bullets, and sets `bulletPath` from the enemy to the party.
    void loadBullets(const std::vector<std::string>& files);
    // These two go by the bullet step's time, and are true while the bullets fly or the blocker needs more time.
    bool updateStraightBullets();
    bool updateBlocker();
    // Nothing unless `calcBlock` has found a blocker.
    void callBlocker();

private:
    void hitParty();
    void showImpact(const Impact& impact);
    void sayDamageVoice() const;
    void takeHp();
    void sendPartyHomeWhenDropped();

    bool voiceDone = false;
    bool hpApplied = false;
};

}
