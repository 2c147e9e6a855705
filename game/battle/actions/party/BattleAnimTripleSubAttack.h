#pragma once

#include "game/battle/actions/party/BattleAnimAttack.h"

namespace korvan {

// One of the three hits of a triple attack. It keeps its own step, as the three are never in the same one for long.
// Whether the enemy flinches, and what the room is told, is left to the triple attack.
class BattleAnimTripleSubAttack : public BattleAnimAttackSequential {
public:
    BattleAnimTripleSubAttack(AssetToken token, const BattleAnimRendererArgs& args, size_t index);

    // Waits its turn, and goes through SUBJECT, BULLET and TARGET to END_EFFECT.
    void updateState(float seconds);
    BattleAnimState getCurrentState() const { return currentState; }

    // What follows counts from then on.
    bool hasLanded() const { return landed; }
    bool isMissed() const { return hit.isMiss; }
    bool isShielded() const { return hit.isShielded; }
    int getDamage() const { return hit.damage; }
    void playKnockbackAnim() { movesEnemy = true; }

private:
    void showHit() override;
    bool updateAftermath(float elapsed) override;

    BattleAnimState currentState = BattleAnimState::NONE;
    float delay;
    bool landed = false;
};

}
