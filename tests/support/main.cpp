#include "desktop/Exit.h"
#include "engine/base/Calendar.h"
#include "game/Openers.h"

#include <gmock/gmock.h>

int main(int argc, char** argv)
{
    testing::InitGoogleMock(&argc, argv);
    engine::beginAtFixedNoon();
    korvan::openers::fillOpeners();
    desktop::exitProcess(RUN_ALL_TESTS());
}
