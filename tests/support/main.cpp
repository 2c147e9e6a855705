#include "desktop/Exit.h"
#include "game/Openers.h"

#include <gmock/gmock.h>

int main(int argc, char** argv)
{
    testing::InitGoogleMock(&argc, argv);
    korvan::openers::fillOpeners();
    desktop::exitProcess(RUN_ALL_TESTS());
}
