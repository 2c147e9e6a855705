#include "desktop/Exit.h"
#include "desktop/pilot/fixChances.h"
#include "engine/base/Calendar.h"
#include "game/Openers.h"

#include <gmock/gmock.h>
#include <sqlite3.h>

namespace {
// Each of a player's sixty small files would have 130 KB set up for it at once. Taken piece by piece it is also watched
// by the sanitizer.
void takeDatabaseMemoryAsNeeded()
{
    sqlite3_config(SQLITE_CONFIG_LOOKASIDE, 0, 0);
    sqlite3_config(SQLITE_CONFIG_PAGECACHE, nullptr, 0, 0);
}
}

int main(int argc, char** argv)
{
    testing::InitGoogleMock(&argc, argv);
    engine::beginAtFixedNoon();
    desktop::fixChances(1);
    korvan::openers::fillOpeners();
    takeDatabaseMemoryAsNeeded();
    desktop::exitProcess(RUN_ALL_TESTS());
}
