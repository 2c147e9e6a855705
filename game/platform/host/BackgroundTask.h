#pragma once

namespace korvan {

// Brackets work that should go on while the application is in the background. This platform lets threads run on
// without being asked, so there is nothing to tell it.
class BackgroundTask {
public:
    static unsigned long startBackgroundTask() { return 0; }
    static void endBackgroundTask(unsigned long) {}
};

}
