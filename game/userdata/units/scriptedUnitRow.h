#pragma once

#include "game/userdata/UserData.h"

namespace korvan {

// The row of a unit that the player is lent for a scripted run. Its id is its place in the party.
inline JsonPtr scriptedUnitRow(int index, const std::string& unitMasterId, int level, int skillLevel)
{
    return json::object({
        { UserData::KEY_UNITBOX_USER_ID, UserData::getInstance()->getID() },
        { UserData::KEY_UNITBOX_UNIT_MASTER_ID, unitMasterId },
        { UserData::KEY_UNITBOX_ID, std::to_string(index) },
        { UserData::KEY_UNITBOX_FAVORITE, false },
        { UserData::KEY_UNITBOX_DELETED, false },
        { UserData::KEY_UNITBOX_CURRENT_EXPERIENCE, 0 },
        { UserData::KEY_UNITBOX_LEVEL, level },
        { UserData::KEY_UNITBOX_SKILL_LEVEL, skillLevel },
        { UserData::KEY_UNITBOX_CURRENT_SKILL_EXPERIENCE, 0 },
        { UserData::KEY_UNITBOX_ABILITY_TOTAL_LEVEL, 1 },
        { UserData::KEY_UNITBOX_LIMIT_BREAK_RANK, 0 },
        { UserData::KEY_UNITBOX_CREATED_AT, "0" },
        { UserData::KEY_UNITBOX_ABILITIES, nullptr },
    });
}

}
