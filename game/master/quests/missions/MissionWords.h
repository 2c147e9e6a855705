/*
 * Lists the words that mission rows use for their types, apart from the enum's own header, so that
 * code needing only the enum doesn't pull in the vocabulary.
 */
#pragma once

#include "game/master/Vocabulary.h"
#include "game/master/quests/missions/MissionType.h"

namespace korvan {

/* UNKNOWN has no word here, since it is the fallback of convertToMissionType. A new type needs an
   entry, or its word will read as UNKNOWN. */
inline constexpr Word<MissionType> MISSION_TYPES[] = {
    { "chain", MissionType::CHAIN },
    { "time", MissionType::TIME },
    { "num_of_units", MissionType::NUM_OF_UNITS },
    { "difficulty", MissionType::DIFFICULTY },
    { "limit_teamrace", MissionType::LIMIT_TEAMRACE },
    { "limit_teamelement", MissionType::LIMIT_TEAMELEMENT },
    { "limit_unitcost", MissionType::LIMIT_UNITCOST },
    { "limit_teamcost", MissionType::LIMIT_TEAMCOST },
    { "no_miss", MissionType::NO_MISS },
    { "no_damage", MissionType::NO_DAMAGE },
    { "less_chain", MissionType::LESS_CHAIN },
    { "max_damage", MissionType::MAX_DAMAGE },
    { "unused_skill", MissionType::UNUSED_SKILL },
    { "host", MissionType::HOST },
    { "composite", MissionType::COMPOSITE },
    { "deck_rule", MissionType::DECK_RULE },
};

}
