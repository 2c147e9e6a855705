#pragma once

#include "game/battle/rules/BattleRecords.h"
#include "game/battle/rules/party/SkillState.h"

#include <optional>

// What the faces show, worked out from the run.
namespace korvan {

SkillState workOutSkillState(const std::shared_ptr<BikeUnit>& unit);
bool canUseSkillNow(const std::shared_ptr<BikeAf>& af);

// The uses for which the unit's skill stays locked, -1 for a lock that isn't counted; nothing without a lock.
std::optional<int> findSkillLockCount(const BikeUnit& unit);

// How near each is to its next action, from 0 to 1.
float getActionShare(const BikeUnit& unit);
float getActionShare(const BikeEnemy& enemy);

}
