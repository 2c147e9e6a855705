/*
 * Passes the request for the store page to the host activity.
 */
#include "game/platform/links/AppStore.h"

#include "game/platform/host/HostActivity.h"

namespace korvan {

void AppStore::openAppStore()
{
    activity::call("openGooglePlay", "()V");
}

}
