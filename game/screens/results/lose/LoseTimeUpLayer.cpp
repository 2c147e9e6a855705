/*
 * Leads from a run lost on time to the continue dialog by delayed actions. With the animation, the
 * monitor goes off after 3 seconds and the dialog follows 2 seconds later, 5 in all. Without it,
 * the background is blacked out and the dialog comes after 0.25 seconds.
 */
#include "game/screens/results/lose/LoseTimeUpLayer.h"

#include "engine/actions/Actions.h"
#include "game/assets/assetPath.h"
#include "game/base/callIfSet.h"
#include "game/battle/rules/BikeState.h"
#include "game/platform/sound/BgmEngine.h"

namespace korvan {

using engine::actions::after;

namespace {

constexpr float MUSIC_FADE_SECONDS = 2;
constexpr float SECONDS_BEFORE_THE_EFFECT = 3;
constexpr float EFFECT_SECONDS = 2;
constexpr float BLACK_OUT_SECONDS = 0.25f;

}

void LoseTimeUpLayer::begin()
{
    BgmEngine::getInstance()->stop(MUSIC_FADE_SECONDS);
    if (screen.playsAnimation) {
        runAction(after(SECONDS_BEFORE_THE_EFFECT, [this] { showLoseAnimation(); }));
    } else {
        callIfSet(screen.blackOutBackground);
        runAction(after(BLACK_OUT_SECONDS, [this] { showContinueDialog(); }));
    }
}

void LoseTimeUpLayer::showLoseAnimation()
{
    BgmEngine::getInstance()->play(assetPath(token, Resources::Sound::MonitorOff), false);
    // Stays set for the length of the effect and is cleared just before the dialog is shown.
    BikeState::getInstance()->setIsPlayingLoseAnimation(true);
    callIfSet(screen.turnOffMonitor);
    runAction(after(EFFECT_SECONDS, [this] {
        BikeState::getInstance()->setIsPlayingLoseAnimation(false);
        showContinueDialog();
    }));
}

}
