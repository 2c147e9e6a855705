#include "game/userdata/clock/letStaminaComeBack.h"

#include "game/master/player/UserInfoLevelMaster.h"
#include "game/userdata/UserData.h"
#include "game/userdata/clock/StaminaUpdateController.h"
#include "game/userdata/clock/Time.h"
#include "game/userdata/clock/regenerateStamina.h"

namespace korvan {

namespace {

Stamina readStamina()
{
    const UserData* player = UserData::getInstance();
    return { player->getStamina(), player->getStaminaUpdatedAt() };
}

void update(long maximum, long secondsPerPoint)
{
    const Stamina stored = readStamina();
    const long elapsed = Time::now() - stored.updatedAt;
    if (elapsed < 1)
        return;

    // Every write goes to the disk, so the stamp of full stamina moves only when a point would have come.
    const Stamina grown = regenerateStamina(stored, maximum, secondsPerPoint, Time::now());
    const bool isPointDue = stored.points <= maximum && secondsPerPoint >= 1 && elapsed >= secondsPerPoint;
    if (!isPointDue && grown.points == stored.points)
        return;

    // An answer may have brought another one meanwhile, on its own thread.
    UserData* player = UserData::getInstance();
    const auto lock = player->lockType(UserData::TYPE_INFO);
    if (readStamina() != stored)
        return;
    player->setStamina(grown.points);
    player->setStaminaUpdatedAt(grown.updatedAt);
}

}

StaminaRate letStaminaComeBack()
{
    const UserData* player = UserData::getInstance();
    StaminaRate rate;
    rate.secondsPerPoint =
        StaminaUpdateController::getCurrentRecoveryRate(player->getStaminaUpdatedAt(), Time::now(), rate.hasChanged);
    if (const auto level = player->getUserInfoLevelMaster(); level && !rate.hasChanged)
        update(level->getMaxStamina(), rate.secondsPerPoint);
    return rate;
}

}
