#pragma once

#include <filesystem>

namespace desktop {

// Keeps a second game out of a device folder, where the two would break each other's rows and signatures. The system
// lets go of it however the process ends.
class DeviceLock {
public:
    explicit DeviceLock(const std::filesystem::path& deviceFolder);
    DeviceLock(const DeviceLock&) = delete;
    DeviceLock& operator=(const DeviceLock&) = delete;
    ~DeviceLock();

    bool isHeld() const { return held; }

private:
    int folder = -1;
    bool held = false;
};

}
