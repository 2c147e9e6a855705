#pragma once

#include "game/battle/actions/party/BattleAnimTripleSubAttack.h"

namespace korvan {

// A normal attack under the buff that triples it: three hits in quick succession, each with luck of its own. The enemy
// flinches once, and the other players hear of the sum.
class BattleAnimTripleAttack : public BattleAnimUnitBase {
public:
    static constexpr float DELAY_TIME_LIST[] = { 0, 0.1f, 0.2f };
    static constexpr float ATTACK_SCALE_LIST[] = { 0.6f, 0.7f, 0.9f };
    static constexpr Point BEGIN_POS_ATTACK_LIST[] = { { -20, 70 }, { 0, -80 }, { 0, 0 } };
    static constexpr Point END_POS_ATTACK_LIST[] = { { -130, 70 }, { -10, -80 }, { 100, 0 } };

    BattleAnimTripleAttack(AssetToken token, const BattleAnimRendererArgs& args);

private:
    bool updateSubject(float seconds) override;
    bool updateBullet(float seconds) override;
    bool updateTarget(float seconds) override;

    // True while any of the three hasn't come beyond that state.
    bool updateHits(float seconds, BattleAnimState through);
    void flinchAt(BattleAnimTripleSubAttack& hit);

    std::array<engine::Ref<BattleAnimTripleSubAttack>, 3> hits;
    bool isKnockBackStarted = false;
    bool isEnemyDamageShown = false;
    bool isDamageSent = false;
};

}
