#pragma once

#include "engine/scene/Node.h"
#include "game/base/Lock.h"

namespace korvan {

// Decides whether the home's buttons listen. It belongs to the node whose timers it uses.
class TapGuard {
public:
    explicit TapGuard(engine::Node* owner)
        : owner(owner)
    {
    }

    bool isOpen() const { return isEnabled && canTransition && !isLocked && !opening.isHeld(); }

    // For a moment, so that two quick taps don't open two screens.
    void lock()
    {
        isLocked = true;
        owner->scheduleOnce("unlockMultipleTap", LOCK_SECONDS, [this] { isLocked = false; });
    }

    bool isEnabled = false; // the scene's switch
    bool canTransition = false; // the home has arrived
    Lock opening;

private:
    static constexpr float LOCK_SECONDS = 0.5f;

    engine::Node* owner;
    bool isLocked = false;
};

}
