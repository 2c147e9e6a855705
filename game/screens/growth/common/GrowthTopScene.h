#pragma once

#include "game/base/Lock.h"
#include "game/platform/sound/MenuSound.h"
#include "game/platform/sound/voices/VoiceEngine.h"
#include "game/screens/home/HomeMusic.h"
#include "game/ui/unitbox/OwnedUnitGrid.h"

namespace korvan {

// The first screen of every road on which units grow. `Base` shows them. It greets the player once.
template <class Base>
class GrowthTopScene : public Base {
public:
    static void getRequiredAssets(AssetNames& files)
    {
        Base::getRequiredAssets(files);
        HomeMusic::getRequiredContentAssets(files);
        VoiceEngine::getRequiredContentAssets(files, VoiceEngine::SHOW_COMPOSE);
    }

    void onEnter() override
    {
        Base::onEnter();
        HomeMusic::play(this->token, true); // a show may have silenced it
        if (std::exchange(shouldGreet, false) && !this->shouldStartTutorial())
            VoiceEngine::getInstance()->play(this->token, VoiceEngine::SHOW_COMPOSE);
    }

protected:
    // Its taps count once it has slid in.
    void setList(OwnedUnitGrid* list)
    {
        list->setTouchEnabledForWhile(false);
        this->enterAnimationCallback = [list] { list->setTouchEnabledForWhile(true); };
    }

    // False for a second tap, while the next screen opens.
    bool leave()
    {
        if (lock.isHeld())
            return false;
        MenuSound::play(MenuSound::DECIDE01);
        return true;
    }

    Lock lock;

private:
    bool shouldGreet = true;
};

}
