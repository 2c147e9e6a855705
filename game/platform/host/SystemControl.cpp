/*
 * Remembers the power saving mode and passes it to the host as text.
 */
#include "game/platform/host/SystemControl.h"

#include "game/platform/host/HostActivity.h"

void SystemControl::setPowerSavingMode(bool on)
{
    powerSavingMode = on;
    korvan::activity::call("powerSavingMode", "(Ljava/lang/String;)V", on ? "ON" : "OFF");
}
