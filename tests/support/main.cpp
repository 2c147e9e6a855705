#include "desktop/Exit.h"

#include <gmock/gmock.h>

int main(int argc, char** argv)
{
    testing::InitGoogleMock(&argc, argv);
    desktop::exitProcess(RUN_ALL_TESTS());
}
