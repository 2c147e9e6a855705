#include "game/master/quests/missions/MissionType.h"

#include "game/master/Vocabulary.h"

namespace korvan {

namespace {

using enum MissionType;

constexpr Word<MissionType> TYPES[] = {
    { "chain", CHAIN },
    { "time", TIME },
    { "num_of_units", NUM_OF_UNITS },
    { "difficulty", DIFFICULTY },
    { "limit_teamrace", LIMIT_TEAMRACE },
    { "limit_teamelement", LIMIT_TEAMELEMENT },
    { "limit_unitcost", LIMIT_UNITCOST },
    { "limit_teamcost", LIMIT_TEAMCOST },
    { "no_miss", NO_MISS },
    { "no_damage", NO_DAMAGE },
    { "less_chain", LESS_CHAIN },
    { "max_damage", MAX_DAMAGE },
    { "unused_skill", UNUSED_SKILL },
    { "host", HOST },
    { "composite", COMPOSITE },
    { "deck_rule", DECK_RULE },
};

}

MissionType convertToMissionType(std::string_view text)
{
    return valueOf(TYPES, text, UNKNOWN);
}

}
