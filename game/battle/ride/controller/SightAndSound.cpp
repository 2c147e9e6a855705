/*
 * Turns what happens to the bike's motion into what the player sees and hears. onMotion receives
 * each event and picks the animation, effect, voice and engine sound for it. A fall switches
 * several things off, and the later Recovered event switches them on again, so the two have to be
 * kept in step. The engine sound follows the speed and is touched only when soundSpeed changes.
 */
#include "game/battle/ride/BikeActionController.h"

#include "engine/dispatch/Queue.h"
#include "game/base/callIfSet.h"
#include "game/battle/ride/BikeMapSequence.h"
#include "game/battle/ride/touch/BikeTouchController.h"
#include "game/battle/rules/BikeState.h"
#include "game/battle/stages/BikeActionLayer.h"
#include "game/battle/stages/BikeNode.h"
#include "game/battle/stages/BikeTrapLayer.h"
#include "game/platform/sound/BikeSoundController.h"
#include "game/platform/sound/playEffect.h"
#include "game/platform/sound/voices/BattleVoiceEngine.h"

namespace korvan {

namespace {
// The ends of the table stand for the lowest and highest speed, so the pitch is right only while
// the table is sorted upwards.
constexpr float SLOWEST = BikeBehavior::_sChainSpeedTable.front();
constexpr float FASTEST = BikeBehavior::_sChainSpeedTable.back();
}

void BikeActionController::onMotion(BikeMotion::Event event)
{
    using enum BikeMotion::Event;
    // Comes before the effects, so that those shown at the bike start from where the motion has
    // just put it.
    placeBike();
    switch (event) {
    case Jumped:
        soundController->playBankEffect(BikeSoundController::JUMP01);
        bike->runFirstJumpAction();
        playBattleVoice(BattleVoiceEngine::JUMP);
        // In the air the engine runs at the pitch of the top speed, whatever the road's speed is.
        // Landing sets it back to the speed of the map.
        return changeBikeSound(FASTEST);
    case JumpedOffAStep:
        soundController->playBankEffect(BikeSoundController::JUMP01);
        playBattleVoice(BattleVoiceEngine::JUMP);
        return bike->runSecondJumpAction();
    case JumpedInTheAir:
        soundController->playBankEffect(BikeSoundController::JUMP02);
        actionLayer->playAerialJumpEffect();
        playBattleVoice(BattleVoiceEngine::DOUBLE_JUMP);
        return bike->runSecondJumpAction();
    case Hovered: return bike->getLevitationEffect()->setVisible(true);
    case RolledOff: return bike->runFreeFallAction();
    case Landed:
    case LandedFromAFall:
        event == Landed ? bike->runLandingAction() : bike->runLandingAfterFreeFallAction();
        soundController->playBankEffect(BikeSoundController::LANDING);
        actionLayer->playLandingEffect();
        return changeBikeSound();
    case FellOut: return onFallenDown();
    case Reappeared:
        playEffect(assetToken, Resources::Sound::Restart);
        bike->runRiseAction();
        // Its new pose shows only from its next step on.
        return engine::mainQueue().async([bike = engine::Ref(bike)] { bike->setVisible(true); });
    // Counterpart of onFallenDown: treasure and trap interpolation, which the fall turned off,
    // come back here and not at Reappeared, so they stay off while the bike is still rising.
    case Recovered:
        startBikeInvincibleByCollision(true);
        actionLayer->setTreasureActive(true);
        actionLayer->getTrapLayer()->enableTrapInterpolation();
        changeBikeSound();
        return bike->runIdleAction();
    }
}

void BikeActionController::onFallenDown()
{
    actionLayer->setTreasureActive(false);
    actionLayer->getTrapLayer()->disableTrapInterpolationUntilEnabledAgain();
    stopBikeSound();
    bike->setVisible(false);
    decreaseChainCount();
    callIfSet(callbacks.onBikeFallen);
}

bool BikeActionController::isInvincible() const
{
    return battle.getInvincible() || battle.getEternalInvincible();
}

float BikeActionController::getJumpingStoppedTime() const
{
    return touchController->getJumpingStoppedTime();
}

bool BikeActionController::undergroundDragEnabled() const
{
    return actionLayer->undergroundDragEnabled();
}

void BikeActionController::playBattleVoice(int type) const
{
    if (isInBattle())
        BattleVoiceEngine::getInstance()->play(assetToken, BattleVoiceEngine::Type(type));
}

void BikeActionController::changeBikeSound()
{
    changeBikeSound(static_cast<float>(mapSequence->getSpeedFromMap(motion.position.x, behavior)));
}

void BikeActionController::changeBikeSound(float speed)
{
    // Stores the new speed and compares the old one in a single step, so repeated calls with an
    // unchanged speed don't reach the sound controller.
    if (std::exchange(soundSpeed, speed) == speed)
        return;

    // Maps the speed to a pitch from 1 at the slowest to 3 at the fastest; a speed halfway between
    // them gives 2.
    const float pitch = 1 + 2 * (speed - SLOWEST) / (FASTEST - SLOWEST);
    soundController->setTargetEngineSpeed(pitch);
    if (!soundController->isEngineRunning()) {
        // An engine that is just starting gets the pitch as its initial speed too, besides the
        // target set above.
        soundController->setInitialEngineSpeed(pitch);
        soundController->startEngineSound();
    }
}

void BikeActionController::stopBikeSound()
{
    soundController->stopAllSound();
    // Forgets the last speed. Otherwise, riding on at the same speed after a fall would count as
    // no change, and the engine would stay silent.
    soundSpeed = 0;
}

void BikeActionController::updateGravitationalFieldSound()
{
    float volume = 0;
    float semitones = 0;
    // Fills in both values through the pointers. A volume left at 0 means that no field is to be
    // heard, and the sound is stopped.
    actionLayer->getTrapLayer()->getGravitationalFieldSoundFactor(actionLayer->getBikePoint(), &volume, &semitones);
    if (volume == 0)
        return soundController->stopGravitationalFieldSound();
    soundController->startGravitationalFieldSound();
    soundController->setGravitationalFieldParameters(volume, semitones);
}

}
