/*
 * Starts or ends the ticking only when the state changes, so setPlaying can be called again and
 * again without restarting it.
 */
#pragma once

#include "game/platform/sound/ManagedSound.h"
#include "game/platform/sound/MenuSound.h"

namespace korvan {

// Ticks while a number runs.
class CountingSound {
public:
    void setPlaying(bool isCounting)
    {
        if (isCounting != static_cast<bool>(sound))
            sound = isCounting ? ManagedSound::loop(MenuSound::getCountUpSound()) : ManagedSound();
    }

private:
    ManagedSound sound;
};

}
