#pragma once

namespace engine {

// What a game gives its host to drive it by. All calls come on the engine thread, with a GL context.
class Application {
public:
    virtual ~Application() = default;

    // Before the launch, when the view exists.
    virtual void initialize() = 0;

    // Starts the first scene; false when the game can't run.
    virtual bool didFinishLaunching() = 0;

    virtual void didEnterBackground() = 0;
    virtual void willEnterForeground() = 0;
};

}
