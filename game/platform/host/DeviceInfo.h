#pragma once

#include "game/platform/Singleton.h"

#include <cstdint>

namespace korvan {

class DeviceInfo : public Singleton<DeviceInfo> {
public:
    // Whether a bar of the system's covers the lower edge of the screen. No device that the game runs on has one.
    static constexpr bool HAS_HOME_INDICATOR = false;

    // Whole seconds since the device was switched on, sleep included, whatever the player does to its clock.
    // 0 when the host can't tell.
    int64_t getElapsedRealTimeSeconds() const;
};

}
