#pragma once

#include "tests/support/Device.h"
#include "tests/support/GameCalls.h"
#include "tests/support/LocalServer.h"
#include "tests/support/Pump.h"

#include <gmock/gmock.h>

// A phone whose player has registered with the local server and downloaded the rows.
class Online : public testing::Test {
protected:
    Online() { support::signUp(); }

    support::LocalServer server;
    support::Device device;
};
