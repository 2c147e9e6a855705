/*
 * Turns speed into movement along the course. updateSpeed accelerates the bike, caps it by what
 * the course and any gravitational field allow, and tunes the engine to the result; updateMap
 * multiplies that speed by the frame time and slides the road, sprites and backgrounds by the
 * distance. The speed itself lives in ride.motion, so both methods and Knockback work on one
 * value. begin has to run before updateMap, which dereferences the background layer stored there.
 */
#include "game/battle/ride/controller/Travel.h"

#include "game/battle/ride/BikeRide.h"
#include "game/battle/ride/controller/Invincibility.h"
#include "game/battle/ride/controller/Knockback.h"
#include "game/battle/rules/BattleScript.h"
#include "game/battle/rules/BikeQuest.h"
#include "game/battle/rules/BikeState.h"
#include "game/battle/stages/BikeActionLayer.h"
#include "game/battle/stages/BikeBackgroundLayer.h"
#include "game/battle/stages/BikeNode.h"
#include "game/battle/stages/BikeTrapLayer.h"
#include "game/master/story/ScenarioMaster.h"
#include "game/platform/sound/BikeSoundController.h"
#include "game/userdata/settings/UserSettings.h"

namespace korvan {

namespace {
// The ends of the chain table are the ends of the pitch scale in changeBikeSound, which divides by
// their difference, so they must not be equal.
constexpr float SLOWEST = BikeBehavior::_sChainSpeedTable.front();
constexpr float FASTEST = BikeBehavior::_sChainSpeedTable.back();
}

Travel::Travel(BikeRide& ride, Knockback& knockback, Invincibility& invincibility)
    : ride(ride)
    , knockback(knockback)
    , invincibility(invincibility)
{
}

Travel::~Travel() = default;

void Travel::begin(BikeBackgroundLayer* background, BikeBackgroundLayer* subBackground)
{
    backgroundLayer = background;
    backgroundSubLayer = subBackground;
    isLightweight = UserSettings::isBattleLightweightMode();
    const auto& scenario = ride.battle.getQuest()->getScenarioMaster();
    isQuestMemory = scenario && scenario->isQuestMemory();

    // isQuestMemory has to be set by now, because the forward fill reads it.
    fillMapSpritesToLayer(false);
    ride.actionLayer->setForegroundSpritePath(backgroundLayer->getForegroundSprite());
    changeBikeSound();
}

void Travel::updateSpeed(float dt)
{
    // A knockback decides the speed alone for this frame, without the cap below. Clearing the flag
    // makes a bike that is in a field afterwards count as entering it anew.
    if (knockback.isPushing()) {
        inGravitationalField = false;
        return knockback.push(dt);
    }

    float& speed = ride.motion.speed;
    speed += ride.behavior.getMapSlideAcceleration() * knockback.getBraking() * dt;
    knockback.clearRoadOnceStopped();

    const float pull = updateGravitationalPull();
    mapSpeed = static_cast<float>(ride.course.getSpeedFromMap(ride.motion.position.x, ride.behavior));
    // The cap bites at once: with a map speed of 300 and a pull of 0.5, a speed of 170 becomes 150
    // in the same frame. mapSpeed stays 300, so getMapSpeed tells nothing of the field.
    if (speed > pull * mapSpeed) {
        speed = pull * mapSpeed;
        knockback.onFullSpeed();
    }
    ride.bike->runSmokeAction(ride.motion.getState() == RideState::OnGround, speed);
    changeBikeSound(speed);
}

// The share of its speed that a gravitational field leaves the bike.
float Travel::updateGravitationalPull()
{
    BikeTrapLayer& traps = *ride.actionLayer->getTrapLayer();
    const float pull =
        invincibility.getIsVulnerableToTrap() ? traps.getGravitationalFactor(ride.actionLayer->getBikePoint()) : 1;
    // The exchange yields the old flag while storing the new one, so interpolation is switched
    // only in the frame of entering or leaving.
    const bool wasInField = std::exchange(inGravitationalField, pull != 1);
    if (inGravitationalField && !wasInField)
        traps.disableTrapInterpolationUntilEnabledAgain();
    else if (wasInField && !inGravitationalField)
        traps.enableTrapInterpolation();
    return pull;
}

void Travel::updateMap(float dt)
{
    const float distance = ride.motion.speed * dt;
    ride.course.slideMapData(distance);
    knockback.endWithFlatRoad();

    ride.actionLayer->updateForegroundSprite(dt, distance);
    ride.actionLayer->slideBackgroundSprites(distance);
    // The fill follows the slide, which is what opens the gap. A negative distance opens it on the
    // left.
    fillMapSpritesToLayer(distance < 0);
    BattleScript::ofRun().onRidden(*backgroundLayer, distance);
    slideBackgrounds(distance, dt);
}

void Travel::slideBackgrounds(float distance, float dt)
{
    if (isLightweight)
        return;
    backgroundLayer->slide(distance, ride.actionLayer->getPositionY(), dt);
    if (backgroundSubLayer)
        backgroundSubLayer->slide(distance, ride.actionLayer->getPositionY(), dt);
}

void Travel::fillMapSpritesToLayer(bool isBackward)
{
    BikeActionLayer& field = *ride.actionLayer;
    if (isBackward) {
        while (field.requiresMoreLeftSprites())
            field.pushNewLeftSprites();
        return;
    }

    if (isQuestMemory)
        field.setTreasureActive(false);
    while (field.requiresMoreSprites()) {
        BikeReadMapData block;
        ride.course.readNextMapData(block);
        field.pushNewSprites(block);
    }
}

void Travel::changeBikeSound()
{
    changeBikeSound(static_cast<float>(ride.course.getSpeedFromMap(ride.motion.position.x, ride.behavior)));
}

void Travel::changeBikeSound(float speed)
{
    // An unchanged speed costs nothing, as this runs with every speed update.
    if (std::exchange(soundSpeed, speed) == speed)
        return;

    BikeSoundController& sounds = *ride.soundController;
    // Linear and unclamped: if the table ran from 100 to 300, 200 would give 2, and a speed below
    // 100 less than 1.
    const float pitch = 1 + 2 * (speed - SLOWEST) / (FASTEST - SLOWEST);
    sounds.setTargetEngineSpeed(pitch);
    if (!sounds.isEngineRunning()) {
        sounds.setInitialEngineSpeed(pitch);
        sounds.startEngineSound();
    }
}

void Travel::stopBikeSound()
{
    ride.soundController->stopAllSound();
    // Forgetting the speed lets the next nonzero one pass the check in changeBikeSound and start
    // the engine again.
    soundSpeed = 0;
}

}
