#pragma once

#include "tests/support/Device.h"
#include "tests/support/Ears.h"
#include "tests/support/SampleAssets.h"
#include "tests/support/Stage.h"

// A phone with the sample sounds on it, and a stage that can be heard.
struct SoundTest : testing::Test {
    // What plays once the streams that were just asked for have loaded and started.
    std::string hearSoon()
    {
        stage.step(2);
        return support::Ears::hear();
    }

    support::Device device;
    support::SampleAssets assets;
    support::Stage stage;
    support::Ears ears{ stage };
};
