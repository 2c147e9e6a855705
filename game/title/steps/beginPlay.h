#pragma once

#include "game/userdata/UserData.h"
#include "game/userdata/clock/Time.h"

namespace korvan {

// The player's data has just been fetched, or still holds for the saved run: the next change of day counts from now on,
// and the stories of units open by it. For every road from the title or an update into the game.
inline void beginPlay()
{
    Time::getInstance()->updateRebootTime();
    UserData::getInstance()->setupUnitNovelReleaseStatus();
}

}
