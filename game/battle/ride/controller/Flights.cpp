/*
 * Implements the flight part of BikeActionController: a timed flight at a fixed height and a mini
 * flight that ends after a set distance. The start methods set the motion state and the update
 * methods advance speed and map with a step scaled by the flight's rate. flightStartY and
 * miniFlightFlown carry the progress between frames, and onFlightCompleted is the common way out
 * into free fall.
 */
#include "game/battle/ride/BikeActionController.h"

#include "game/battle/stages/BikeActionLayer.h"
#include "game/battle/stages/BikeNode.h"
#include "game/battle/stages/BikeTrapLayer.h"
#include "game/platform/sound/BikeSoundController.h"
#include "game/platform/sound/playEffect.h"

#include <algorithm>
#include <cmath>

namespace korvan {

namespace {

constexpr float FLIGHT_Y = 415;
constexpr float RISE_SECONDS = 0.9f;
constexpr float RISE_EASING = 2.5f;

// A mini flight slows down to this rate over its last stretch.
constexpr float MINI_FLIGHT_END_RATE = 0.75f;
constexpr float MINI_FLIGHT_LAST_STRETCH = 500;

}

void BikeActionController::startFlight()
{
    actionLayer->setGameActive(false);
    soundController->playLoopEffect(BikeSoundController::FLIGHT);
    motion.setState(RideState::Flight);
    // Kept because updateNormalFlight interpolates from this height on each frame, while
    // position.y itself moves on.
    flightStartY = motion.position.y;
    bike->playItemGet();
    actionLayer->playItemCircleEffect();
    actionLayer->getTrapLayer()->disableTrapInterpolationUntilEnabledAgain();
    bike->playPrepareFlight(RISE_SECONDS);
}

void BikeActionController::updateNormalFlight(float dt)
{
    const float time = motion.getStateTime();
    const float easing = flightStartY < FLIGHT_Y ? RISE_EASING : 1 / RISE_EASING;
    motion.position.y = std::lerp(flightStartY, FLIGHT_Y, std::pow(std::min(time / RISE_SECONDS, 1.f), easing));
    // Until the prepare time has passed, only the height changes here; speed, map and spheres are
    // left alone.
    if (time <= behavior.getFlightPrepareTime())
        return;

    if (time <= behavior.getFlightTime()) {
        actionLayer->playFlightEffect();
        bike->runFlightAction();
        bike->getBikeContainer()->setRotation(0);
    } else if (mapIsFlatten()) {
        actionLayer->setGameActive(true);
        actionLayer->getTrapLayer()->enableTrapInterpolation();
        onFlightCompleted();
    }

    const float flown = dt * behavior.getFlightSpeedMagnificationRate();
    actionLayer->collectSpheres();
    updateSpeed(flown);
    updateMap(flown);
    motion.updateBikeToDefaultPosition(flown);
}

void BikeActionController::startFlightMini()
{
    playEffect(assetToken, Resources::Sound::Fly01);
    motion.setState(RideState::MiniFlight);
}

float BikeActionController::currentMiniFlightRate() const
{
    // The cap keeps the ratio at 1 until the last stretch. With 250 left and a full rate of 2, the
    // result lies halfway between 0.75 and 2, at 1.375.
    const float left = std::min(behavior.getMiniFlightDistance() - miniFlightFlown, MINI_FLIGHT_LAST_STRETCH);
    return std::lerp(MINI_FLIGHT_END_RATE, behavior.getFlightSpeedMagnificationRate(), left / MINI_FLIGHT_LAST_STRETCH);
}

void BikeActionController::updateMiniFlight(float dt)
{
    updateBikeMagnet();
    updateBikePartsSkills();
    const float flown = dt * currentMiniFlightRate();
    updateSpeed(flown);
    motion.updateFloatingUpFromUnderground(dt);

    const float left = behavior.getMiniFlightDistance() - miniFlightFlown;
    if (motion.speed * flown < left) {
        miniFlightFlown += motion.speed * flown;
        actionLayer->playFlightEffect();
        bike->runFlightAction();
        return updateMap(flown);
    }

    // It ends exactly at its distance, where the road's next item may lie.
    onFlightCompleted();
    // The distance left was worked out before onFlightCompleted set miniFlightFlown to 0. The
    // collision checks follow the move, so they run with the bike at the end point.
    updateMap(left / motion.speed);
    checkSphereCollisions();
    checkItemCollisions();
}

void BikeActionController::onFlightCompleted()
{
    if (getRideState() != RideState::FeverFlight)
        actionLayer->playItemCircleEffect();
    miniFlightFlown = 0;
    // Zero starts the count of the time since the flight.
    afterFlightTime = 0;
    motion.startFreeFall();
    bike->stopFlightAction();
    bike->runFreeFallAction();
    actionLayer->stopFlightEffect();
    soundController->stopLoopEffect(BikeSoundController::FLIGHT, false);
}

}
