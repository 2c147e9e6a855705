/*
 * Overwrites the enemy's next skill by way of its saved state, so the rest of that state returns
 * as it was, and can push the attack onto the queue too.
 */
#pragma once

#include "tests/battle/actions/ActionCases.h"

namespace actionCases {

// Makes it the enemy's next, whatever its flow says.
inline void giveEnemySkill(Fight& fight, const std::string& skillId)
{
    const korvan::JsonPtr saved = fight.enemy()->saveStateToJson();
    korvan::json::set(saved, "currentSkillMasterId", skillId);
    fight.enemy()->restoreSavedState(saved.get());
}

inline void queueEnemySkill(Fight& fight, const std::string& skillId)
{
    giveEnemySkill(fight, skillId);
    fight.queue().pushEnemyAttack(fight.enemy());
}

}
