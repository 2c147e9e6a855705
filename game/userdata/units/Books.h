#pragma once

#include "game/userdata/UserDataTypes.h"
#include "game/userdata/rows/RowFields.h"

// What a row of one of the player's four collection books says. No row says no.
namespace korvan::books {

inline bool isUnitGained(const JsonPtr& row)
{
    return RowFields(row).text("status") == "gained";
}

// For the books of artifacts and of unit stories: the artifact was gained, the story was read.
inline bool isComplete(const JsonPtr& row)
{
    constexpr int COMPLETE = 2;
    return RowFields(row).integer("status") == COMPLETE;
}

inline bool isQuestCleared(const JsonPtr& row)
{
    return RowFields(row).text(UserDataTypes::KEY_QUESTBOOK_STATUS) == "cleared";
}

// Open to the player, but never started.
inline bool isQuestNew(const JsonPtr& row)
{
    return row && !isQuestCleared(row) && RowFields(row).text(UserDataTypes::KEY_QUESTBOOK_STATUS) != "played";
}

}
