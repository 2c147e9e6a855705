#include "bench/Comparison.h"
#include "tests/support/ChildProcess.h"
#include "tests/support/Game.h"

#include <sys/syscall.h>
#include <unistd.h>

#include <atomic>

using namespace support;

namespace {

std::atomic<int> waits = 0;

void startVeteran(const TempFolder& phone, std::string_view what, int goal)
{
    Game game(phone);
    game.server.startAs("veteran");
    waits = 0;
    ASSERT_TRUE(game.reachHome());
    bench::limitCount(what, waits, goal);
}

}

// The whole program calls these in place of the system's, SQLite included.
extern "C" int fsync(int file)
{
    ++waits;
    return static_cast<int>(syscall(SYS_fsync, file));
}

extern "C" int fdatasync(int file)
{
    ++waits;
    return static_cast<int>(syscall(SYS_fdatasync, file));
}

// Each costs a phone 5 to 20 ms.
MEASUREMENT(DiskWaits)
{
    TempFolder phone;
    ASSERT_TRUE(runInChildProcess([&] { startVeteran(phone, "writes that a first start waits for", 500); }));
    startVeteran(phone, "writes that a later start waits for", 60);
}
