/*
 * Runs two kinds of flight frame by frame: a long one that lifts the bike to a fixed height for a
 * set time, and a mini one measured in distance. Each has a start method that sets the ride's
 * state and an update method that drives speed and map through Travel with a scaled time step.
 * Both end in onFlightCompleted, which hands the bike to free fall and starts the short protection
 * in Invincibility.
 */
#include "game/battle/ride/controller/Flight.h"

#include "game/battle/ride/BikeRide.h"
#include "game/battle/ride/controller/Invincibility.h"
#include "game/battle/ride/controller/Travel.h"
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

void Flight::startFlight()
{
    ride.actionLayer->setGameActive(false);
    ride.soundController->playLoopEffect(BikeSoundController::FLIGHT);
    ride.motion.setState(RideState::Flight);
    flightStartY = ride.motion.position.y;
    ride.bike->playItemGet();
    ride.actionLayer->playItemCircleEffect();
    ride.actionLayer->getTrapLayer()->disableTrapInterpolationUntilEnabledAgain();
    ride.bike->playPrepareFlight(RISE_SECONDS);
}

void Flight::updateNormalFlight(float dt)
{
    const float time = ride.motion.getStateTime();
    // The exponent depends on the direction. Halfway through the rise time, a bike from below has
    // covered 0.5^2.5, about 18% of the way, and one from above 0.5^0.4, about 76%.
    const float easing = flightStartY < FLIGHT_Y ? RISE_EASING : 1 / RISE_EASING;
    ride.motion.position.y = std::lerp(flightStartY, FLIGHT_Y, std::pow(std::min(time / RISE_SECONDS, 1.f), easing));
    if (time <= ride.behavior.getFlightPrepareTime())
        return;

    if (time <= ride.behavior.getFlightTime()) {
        ride.actionLayer->playFlightEffect();
        ride.bike->runFlightAction();
        ride.bike->getBikeContainer()->setRotation(0);
    } else if (ride.mapIsFlatten()) {
        // Past its time the flight goes on until the map is flat. Only then do game activity and
        // trap interpolation, both switched off in startFlight, come back.
        ride.actionLayer->setGameActive(true);
        ride.actionLayer->getTrapLayer()->enableTrapInterpolation();
        onFlightCompleted();
    }

    const float flown = dt * ride.behavior.getFlightSpeedMagnificationRate();
    ride.actionLayer->collectSpheres();
    travel.updateSpeed(flown);
    travel.updateMap(flown);
    ride.motion.updateBikeToDefaultPosition(flown);
}

void Flight::startFlightMini()
{
    playEffect(ride.token, Resources::Sound::Fly01);
    ride.motion.setState(RideState::MiniFlight);
}

float Flight::currentMiniFlightRate() const
{
    const float left = std::min(ride.behavior.getMiniFlightDistance() - miniFlightFlown, MINI_FLIGHT_LAST_STRETCH);
    return std::lerp(
        MINI_FLIGHT_END_RATE, ride.behavior.getFlightSpeedMagnificationRate(), left / MINI_FLIGHT_LAST_STRETCH);
}

bool Flight::updateMiniFlight(float dt)
{
    const float flown = dt * currentMiniFlightRate();
    travel.updateSpeed(flown);
    ride.motion.updateFloatingUpFromUnderground(dt);

    const float speed = ride.motion.speed;
    const float left = ride.behavior.getMiniFlightDistance() - miniFlightFlown;
    // At speed 1000 a scaled step of 0.02 covers 20 units. If only 12 are left, the flight ends
    // and the map moves for 12 / 1000 = 0.012 instead. While distance is left, a zero speed stays
    // in this branch and never reaches the division below.
    if (speed * flown < left) {
        miniFlightFlown += speed * flown;
        ride.actionLayer->playFlightEffect();
        ride.bike->runFlightAction();
        travel.updateMap(flown);
        return false;
    }

    // It ends exactly at its distance, where the road's next item may lie.
    onFlightCompleted();
    travel.updateMap(left / speed);
    return true;
}

void Flight::onFlightCompleted()
{
    if (ride.motion.getState() != RideState::FeverFlight)
        ride.actionLayer->playItemCircleEffect();
    // startFlightMini doesn't reset this distance, so the next mini flight relies on it being
    // cleared here.
    miniFlightFlown = 0;
    invincibility.startAfterFlight();
    ride.motion.startFreeFall();
    ride.bike->stopFlightAction();
    ride.bike->runFreeFallAction();
    ride.actionLayer->stopFlightEffect();
    ride.soundController->stopLoopEffect(BikeSoundController::FLIGHT, false);
}

}
