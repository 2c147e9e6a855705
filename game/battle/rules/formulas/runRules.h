#pragma once

#include "game/battle/rules/BattleRecords.h"
#include "game/master/raids/RaidAttributeMaster.h"
#include "game/master/raids/bosses/RaidResistGroupMaster.h"
#include "game/master/skills/vocabulary/BikePartsSkillType.h"

#include <optional>

// What the run that is being played adds to the formulas. Outside a raid, or without its rows, there is no raid rule.
namespace korvan::runRules {

// The player's first ride, in which traps and attacks leave the party 1 HP.
bool isRidingLesson();

const RaidResistGroupMaster* findRaidResists();

// The bound that the boss sets to all debuffs of a kind together.
std::optional<float> findRaidDebuffLimit(SkillComponentType debuff);

// The value of the raid's first attribute of a type.
std::optional<float> findRaidAttribute(RaidAttributeMaster::RaidAttributeType type);

// The skills of the bike's parts that have the type, and whose conditions hold now.
BikePartsSkills getActivePartsSkills(BikePartsSkillType type);

}
