#pragma once

#include "game/battle/actions/enemy/BattleAnimEnemyAttackBase.h"
#include "game/ui/animation/ActionSlot.h"

namespace korvan {

// The enemy's plain attack: it winds up while the camera closes in, and fires. The camera follows a close enemy's
// bullet to the party; a far enemy lobs its own, which grows as it comes while the camera pulls back.
class BattleAnimEnemyRenderer : public BattleAnimEnemyAttackBase {
public:
    using BattleAnimEnemyAttackBase::BattleAnimEnemyAttackBase;

private:
    bool updateSubject(float seconds) override;
    bool updateBullet(float seconds) override;
    Impact getImpact() const override;
    void onKnockedBack() override;

    void windUp();
    void onWindUpEvent(const std::string& event);
    void playSubjectEffect() override;
    void fire();
    void startLob();
    bool updateLob(float seconds);

    bool isLongRange = false;
    bool zoomStarted = false;
    bool fireReached = false;
    engine::Ref<Node> lobbed; // flies unseen; the bullets, if there are any, follow it
    ActionSlot lob;
};

}
