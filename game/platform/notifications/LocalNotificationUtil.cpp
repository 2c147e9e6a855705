#include "game/platform/notifications/LocalNotificationUtil.h"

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
    if (!UserSettings::isLocalNotificationEnabled() || !user->isInitialized())
        return;
    const auto level = user->getUserInfoLevelMaster();
    if (!level)
        return;

    const long elapsed = Time::getInstance()->getCurrentTime() - user->getStaminaUpdatedAt();
    const long missing = level->getMaxStamina() - user->getStamina() - std::max(0L, elapsed) / SECONDS_PER_POINT;
    if (missing <= 0) {
        LocalNotification::cancel(STAMINA_NOTIFICATION);
        return;
    }
    const long delay = missing * SECONDS_PER_POINT - elapsed % SECONDS_PER_POINT;
    LocalNotification::show(STAMINA_IS_FULL, int(delay), STAMINA_NOTIFICATION);
}

}
