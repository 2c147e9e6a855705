/*
 * Reads the player's current kioku through a temporary wrapper around their row.
 */
#include "game/userdata/quests/Kioku.h"

namespace korvan {

int UserData::getKioku() const
{
    return Kioku(findOwnRow(TYPE_KIOKU).get()).getCurrentKioku();
}

}
