#pragma once

#include "game/platform/Singleton.h"

#include <cstdint>

namespace korvan {

class DeviceInfo : public Singleton<DeviceInfo> {
public:
    // Whole seconds since the device was switched on, sleep included, whatever the player does to its clock.
    // 0 when the host can't tell.
    int64_t getElapsedRealTimeSeconds() const;
};

}
