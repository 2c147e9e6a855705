/*
 * Tells whether the raid's total play time has reached the boss's limit; without a raid boss it is
 * false.
 */
#pragma once

#include "game/battle/rules/BikeQuest.h"
#include "game/battle/rules/BikeState.h"
#include "game/master/raids/bosses/RaidEnemyMaster.h"

namespace korvan {

inline bool isRaidTimeOver(const BikeState& battle)
{
    const auto& boss = battle.getQuest()->getRaidEnemyMaster();
    return boss && battle.getTotalPlayRaidLimitTime() >= boss->getBattleTimeLimit();
}

}
