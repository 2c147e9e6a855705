#pragma once

#include "tests/support/Device.h"
#include "tests/support/LogCapture.h"
#include "tests/support/SampleAssets.h"
#include "tests/support/Stage.h"

namespace support {

// A stage in the middle of a game: a signed-in player, the sample tables, every sample file, silent sound, shaders
// and the filled openers, with an empty scene of the game's running. Sound and the phone's clock follow the frames.
// A warning or error in the log fails the test, since that is how a missing tag or file shows.
//
//     Screen screen;
//     CommonDialog::create(screen.token(), "Hello")->show();
//     screen.wait(0.2f);
//     screen.tapText("OK");
//
// A LocalServer may come before it.
class Screen : public Stage {
public:
    explicit Screen(engine::Size display = NORMAL_DISPLAY);
    ~Screen() override;

    korvan::AssetToken token() const { return assets.token(); }

    // Lets the log complain in lines that hold this text; "" allows everything.
    void allowInLog(std::string text) { allowed.push_back(std::move(text)); }

    // Runs `openAndClose` many times and fails when nodes, timers or actions pile up.
    void expectNothingLeftBehind(int rounds, const std::function<void()>& openAndClose);

    LogCapture log;
    Device device;
    SampleAssets assets;

private:
    std::vector<std::string> allowed;
};

}
