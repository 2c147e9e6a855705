#pragma once

#include "game/battle/actions/enemy/BattleAnimEnemyBase.h"

namespace korvan {

// An enemy's skill that splices a piece of road of its own into the course ahead of the bike.
class BattleAnimStageInsertion : public BattleAnimEnemyBase {
public:
    using BattleAnimEnemyBase::BattleAnimEnemyBase;

private:
    bool updateSubject(float seconds) override;
    void playSubjectEffect() override;

    bool zoomOutStarted = false;
};

// The same with nothing to see.
class BattleAnimStageInsertionSilent : public BattleAnimEnemyBase {
public:
    using BattleAnimEnemyBase::BattleAnimEnemyBase;

private:
    bool updateSubject(float seconds) override;
};

}
