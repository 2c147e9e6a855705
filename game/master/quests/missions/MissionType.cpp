/*
 * Translates a mission's type word into its enum value, with UNKNOWN for unlisted words.
 */
#include "game/master/quests/missions/MissionWords.h"

namespace korvan {

MissionType convertToMissionType(std::string_view text)
{
    return valueOf(MISSION_TYPES, text, MissionType::UNKNOWN);
}

}
