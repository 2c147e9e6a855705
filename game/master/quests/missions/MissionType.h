#pragma once

#include <string_view>

namespace korvan {

// What a mission asks of a run. The missions of quests and those of event points speak the same words.
enum class MissionType {
    CHAIN,
    TIME,
    NUM_OF_UNITS,
    DIFFICULTY,
    LIMIT_TEAMRACE,
    LIMIT_TEAMELEMENT,
    LIMIT_UNITCOST,
    LIMIT_TEAMCOST,
    NO_MISS,
    NO_DAMAGE,
    LESS_CHAIN,
    MAX_DAMAGE,
    UNUSED_SKILL,
    HOST,
    COMPOSITE,
    DECK_RULE,
    UNKNOWN,
};

MissionType convertToMissionType(std::string_view text);

}
