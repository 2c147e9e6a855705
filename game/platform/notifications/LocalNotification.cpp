/*
 * Forwards both requests to methods of the host activity, where the id is what ties a cancellation
 * to its notification.
 */
#include "game/platform/notifications/LocalNotification.h"

#include "game/platform/host/HostActivity.h"

void LocalNotification::show(const std::string& text, int delaySeconds, int id)
{
    korvan::activity::call("showLocalNotification", "(Ljava/lang/String;II)V", text, delaySeconds, id);
}

void LocalNotification::cancel(int id)
{
    korvan::activity::call("cancelLocalNotification", "(I)V", id);
}
