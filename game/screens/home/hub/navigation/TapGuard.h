#pragma once

#include "engine/frame/Agenda.h"
#include "game/base/Lock.h"

namespace korvan {

// Decides whether the home's buttons listen.
class TapGuard {
public:
    bool isOpen() const { return isEnabled && canTransition && !isLocked && !opening.isHeld(); }

    // For a moment, so that two quick taps don't open two screens.
    void lock()
    {
        isLocked = true;
        agenda.once("unlockMultipleTap", LOCK_SECONDS, [this] { isLocked = false; });
    }

    bool isEnabled = false; // the scene's switch
    bool canTransition = false; // the home has arrived
    Lock opening;

private:
    static constexpr float LOCK_SECONDS = 0.5f;

    engine::Agenda agenda; // its own, since the home's timers rest while another scene covers it
    bool isLocked = false;
};

}
