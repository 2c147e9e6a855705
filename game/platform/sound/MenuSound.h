#pragma once

#include "engine/audio/AudioSound.h"
#include "game/platform/Singleton.h"

namespace korvan {

// The sounds of buttons, slides and confirmations. Their bank is in the package and stays loaded.
class MenuSound : public Singleton<MenuSound> {
public:
    enum BankEffect : int {
        DECIDE01,
        OLD_DECIDE01,
        DECIDE02,
        DECIDE03,
        BIKE_PURCHASE,
        BIKE_ENHANCE,
        BIKE_RECYCLE,
        CANCEL,
        LEVEL_UP,
        RESULT_ITEM,
        SLIDE,
        SLIDE02,
        LOCKED,
        TAP_TO_START,
        WORLD_SELECT,
    };

    static void play(BankEffect effect);

    // The ticking of a number that counts up, for `ManagedSound::loop`.
    static engine::SoundPtr getCountUpSound();

private:
    const std::shared_ptr<const engine::AudioBank>& getBank();

    std::shared_ptr<const engine::AudioBank> bank;
    bool hasTriedBank = false;
};

}
