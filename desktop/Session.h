#pragma once

#include "desktop/Options.h"
#include "desktop/pilot/Pilot.h"
#include "engine/frame/FramePace.h"

#include <memory>

namespace engine {
class Application;
}

namespace desktop {

class GlSurface;

// One run of an application on the desktop, in real time: in a window, or without a screen into pictures.
class Session : public Pilot {
public:
    Session(Options options, engine::Application& application);
    ~Session() override;

    // False when there is nothing to draw on.
    bool openScreen();
    bool hasWindow() const { return options.hasWindow; }

    // Launches the application and plays to the end. False when it doesn't start, or a walk doesn't hold.
    bool play();

    void runFrame(float seconds) override;

private:
    using Clock = std::chrono::steady_clock;

    bool startQuest();
    bool playWalk();
    void playFreely();
    bool isOver() const;
    void takePicture();

    Options options;
    engine::Application& application;
    std::unique_ptr<GlSurface> surface;
    Clock::time_point start = Clock::now();
    Clock::time_point end = Clock::time_point::max(); // the way to a quest isn't counted
    engine::FramePace pace;
    int pictureCount = 0;
};

}
