#pragma once

#include "game/platform/Singleton.h"

#include <atomic>

// Lets the screen go dark by itself, or keeps it awake through a download or a run.
class SystemControl : public korvan::Singleton<SystemControl> {
public:
    void init() { setPowerSavingMode(true); }

    void setPowerSavingMode(bool on);
    bool isPowerSavingMode() const { return powerSavingMode; }

private:
    std::atomic<bool> powerSavingMode = true;
};
