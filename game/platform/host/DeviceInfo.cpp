/*
 * Turns the host's elapsed milliseconds into whole seconds: 1999 gives 1.
 */
#include "game/platform/host/DeviceInfo.h"

#include "game/platform/host/HostActivity.h"

namespace korvan {

int64_t DeviceInfo::getElapsedRealTimeSeconds() const
{
    return activity::call<int64_t>("getElapsedRealTimeMilliseconds", "()Ljava/lang/Long;") / 1000;
}

}
