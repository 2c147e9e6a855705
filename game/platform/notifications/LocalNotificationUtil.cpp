/*
 * Works out when the stamina will be full and has the phone announce it then, or withdraws the
 * announcement. Both ways use one fixed id, so a recalculation replaces the message that is
 * waiting. Nothing is remembered here between calls.
 */
#include "game/platform/notifications/LocalNotificationUtil.h"

#include "game/base/translated.h"
#include "game/master/player/UserInfoLevelMaster.h"
#include "game/platform/notifications/LocalNotification.h"
#include "game/userdata/UserData.h"
#include "game/userdata/clock/StaminaUpdateController.h"
#include "game/userdata/clock/Time.h"
#include "game/userdata/settings/UserSettings.h"

namespace korvan {

namespace {
constexpr int STAMINA_NOTIFICATION = 1;
constexpr auto STAMINA_IS_FULL = "燃料が満タンになりました";
constexpr long SECONDS_PER_POINT = StaminaUpdateController::DEFAULT_RECOVERY_TIME;
}

void LocalNotificationUtil::updateStaminaNotification() const
{
    const UserData* user = UserData::getInstance();
    // Until the user data is loaded there is no stamina to reckon with, so a waiting notification
    // is left as it is.
    if (!UserSettings::isLocalNotificationEnabled() || !user->isInitialized())
        return;
    const auto level = user->getUserInfoLevelMaster();
    if (!level)
        return;

    const long now = Time::now();
    const int missing = level->getMaxStamina() - user->getStamina();
    const long updatedAt = user->getStaminaUpdatedAt();
    // A timestamp in the future is moved back by whole points, which keeps its remainder. If a
    // point took 180 seconds, one lying 400 ahead would move back 360 and end up 40 ahead.
    const long pointsAhead = std::max(0L, updatedAt - now) / SECONDS_PER_POINT; // nobody waits for a wrong clock
    const long fullAt = StaminaUpdateController::findTimeOf(missing, updatedAt - pointsAhead * SECONDS_PER_POINT);
    // Already full, or full by now: an older message would announce it too late. Past this test
    // the delay is at least one second.
    if (missing <= 0 || fullAt <= now)
        cancelStaminaNotification();
    else
        LocalNotification::show(translated(STAMINA_IS_FULL), int(fullAt - now), STAMINA_NOTIFICATION);
}

void LocalNotificationUtil::cancelStaminaNotification() const
{
    LocalNotification::cancel(STAMINA_NOTIFICATION);
}

}
