// The clock's rule that sends a player who stays across midnight through a restart, to fetch the new day's bonuses,
// missions and schedules.
#include "game/userdata/clock/Time.h"

#include "game/Openers.h"
#include "game/base/leadingNumber.h"
#include "game/userdata/UserData.h"
#include "game/userdata/clock/gameDay.h"

#include <algorithm>

namespace korvan {

namespace {

constexpr long EARLIEST_ENTRY = 2; // anything lower means that the player hasn't entered the game yet
constexpr long RESTART_SPREAD_MINUTES = 30; // so that the server doesn't get everybody at once

long minuteOfDay(long time)
{
    return (time + GAME_TIME_ZONE) % Time::DAY / Time::MINUTE;
}

}

long Time::updateRebootTime()
{
    rebootTime = getCurrentTime();
    return rebootTime;
}

void Time::correctRebootTime(long time)
{
    rebootTime = std::min(rebootTime, time);
}

bool Time::shouldReboot()
{
    if (!openers::isHomeSceneRunning() && !openers::isGachaTopSceneRunning())
        return false;
    const long now = getCurrentTime();
    if (rebootTime < EARLIEST_ENTRY || gameDayOf(now) == gameDayOf(rebootTime))
        return false;

    const UserData* user = UserData::getInstance();
    if (!user->isInitialized())
        return true;
    return minuteOfDay(now) >= leadingNumber<long long>(user->getID()) % RESTART_SPREAD_MINUTES;
}

}
