/*
 * Takes an exclusive lock on the device folder itself, without waiting, and holds it until the
 * descriptor is closed.
 */
#include "desktop/DeviceLock.h"

#include <fcntl.h>
#include <sys/file.h>
#include <unistd.h>

namespace desktop {

DeviceLock::DeviceLock(const std::filesystem::path& deviceFolder)
{
    std::error_code ignored;
    create_directories(deviceFolder, ignored);
    // O_CLOEXEC keeps programs started from here from inheriting the lock.
    folder = open(deviceFolder.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC);
    held = folder >= 0 && flock(folder, LOCK_EX | LOCK_NB) == 0;
}

DeviceLock::~DeviceLock()
{
    if (folder >= 0)
        close(folder);
}

}
