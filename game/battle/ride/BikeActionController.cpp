/*
 * Conducts the ride of the bike frame by frame. updateActionController() reads the position back
 * from the node, lets the helpers for enemies, traps, fever and chain do their work, then lets the
 * ride state choose who moves the bike and the map, and writes the position to the node again. The
 * parts share `ride`, which init() fills, so init() must have succeeded before anything else is
 * called. Input comes from the touch controller through onJumpHandler() and onGoDownHandler();
 * what the motion makes of it comes back as events to onMotion(), which adds sounds, poses and
 * effects.
 */
#include "game/battle/ride/BikeActionController.h"

#include "engine/dispatch/Queue.h"
#include "game/assets/BikeAssetFeature.h"
#include "game/assets/assetPath.h"
#include "game/base/callIfSet.h"
#include "game/battle/ride/controller/updateShadow.h"
#include "game/battle/ride/logRide.h"
#include "game/battle/ride/touch/BikeDefaultTouchController.h"
#include "game/battle/ride/touch/BikeSplitScreenTouchController.h"
#include "game/battle/rules/BikeState.h"
#include "game/battle/stages/BikeActionLayer.h"
#include "game/battle/stages/BikeNode.h"
#include "game/battle/stages/BikeTrapLayer.h"
#include "game/platform/sound/BikeSoundController.h"
#include "game/platform/sound/playEffect.h"
#include "game/platform/sound/voices/BattleVoiceEngine.h"
#include "game/userdata/settings/UserSettings.h"

namespace korvan {

namespace {

using enum RideState;
using Sound = Resources::Sound;

// As the battle log names them.
constexpr std::string_view STATE_LABELS[] = { "入場", "接地", "ジャンプ１", "ジャンプ２", "自由落下", "落下待機中",
    "復帰位置検索中", "復帰待機中", "１段降りる", "飛翔(大)", "飛翔(小)", "飛翔(フィーバー)", "ノックバック" };

// The sounds that are loaded only if the battle has the feature. Several features share a sound,
// so fire and water spheres together name SphereChange twice.
constexpr std::pair<BikeAssetFeature::Feature, Sound> FEATURE_SOUNDS[] = {
    { BikeAssetFeature::CHAIN_GUARD, Sound::SkillBlock },
    { BikeAssetFeature::TREASURE_BOX, Sound::Bagget },
    { BikeAssetFeature::ITEM_MAGNET, Sound::Magnet },
    { BikeAssetFeature::RUB_MAGNET, Sound::Magnet },
    { BikeAssetFeature::ITEM_MINI_WING, Sound::Fly01 },
    { BikeAssetFeature::ITEM_INVINCIBLE, Sound::Invincibility },
    { BikeAssetFeature::SPHERE_CHANGE_FIRE, Sound::SphereChange },
    { BikeAssetFeature::SPHERE_CHANGE_WATER, Sound::SphereChange },
    { BikeAssetFeature::SPHERE_CHANGE_FOREST, Sound::SphereChange },
    { BikeAssetFeature::SPHERE_CHANGE_LIGHT, Sound::SphereChange },
    { BikeAssetFeature::SPHERE_CHANGE_DARK, Sound::SphereChange },
    { BikeAssetFeature::SPHERE_CHANGE_RAINBOW, Sound::SphereChange },
};

}

void BikeActionController::getRequiredAssets(AssetNames& names)
{
    addAssets(names, Sound::Fever, Sound::Restart, Sound::SkillCanceled);
}

void BikeActionController::getRequiredContentAssets(AssetNames& names, const BikeAssetFeature& features)
{
    for (const auto& [feature, sound] : FEATURE_SOUNDS) {
        if (features.getFeatureAvailable(feature))
            addAssets(names, sound);
    }
}

BikeActionController::BikeActionController() = default;
BikeActionController::~BikeActionController() = default;

bool BikeActionController::init(
    const Stage& stage, BikeActionControllerCallbacks callbacks, bool isResumed, bool isRetry)
{
    // The course comes first: if it fails, nothing of the ride has been set yet.
    if (!ride.course.init(isResumed, isRetry))
        return false;

    ride.token = stage.token;
    ride.actionLayer = stage.actionLayer;
    ride.soundController = stage.soundController;
    ride.soulGaugeController = stage.soulGaugeController;
    ride.bike = stage.actionLayer->getBikeNode();
    ride.events = std::move(callbacks);

    // The setting is read only here, so a change of it takes effect with the next init().
    if (UserSettings::isSplitScreenMode())
        touchController = std::make_unique<BikeSplitScreenTouchController>(*ride.actionLayer);
    else
        touchController = std::make_unique<BikeDefaultTouchController>(*ride.actionLayer);
    ride.actionLayer->setOnGotSphere(std::bind_front(&Chain::onGotSphere, &chain));
    touchController->setJumpCallback(std::bind_front(&BikeActionController::onJumpHandler, this));
    touchController->setGoDownCallback(std::bind_front(&BikeActionController::onGoDownHandler, this));

    travel.begin(stage.backgroundLayer, stage.backgroundSubLayer);
    // The node must stand at the start before the first update, since that update takes the
    // position from the node.
    ride.motion.placeAtStart();
    placeBike();
    return true;
}

void BikeActionController::updateActionController(float dt, BikeSceneState sceneState)
{
    BikeState& battle = ride.battle;
    // The layer still moves at the speeds left by earlier calls, as updateRideState() comes later
    // in the frame. It has to run before the position is read back.
    ride.actionLayer->updateActionLayer(
        dt, ride.motion.speed, travel.getMapSpeed(), ride.course.getFirstMapPartsInstance(),
        [this](int damage) { traps.onGravitationalFieldDamage(damage); }, getIsVulnerableToTrap());
    // A knock-back and the drive out of the picture move the node itself.
    ride.motion.position = ride.bike->getPosition();
    // `itemSeconds` is the frame's dt in a battle whose time is being recorded, and 0 otherwise or
    // during an enemy's animation. It is set before the helpers run, so that they see the value of
    // this frame.
    const bool itemsLast =
        ride.isInBattle() && battle.getRecordingTime() && sceneState != BikeSceneState::AnimationEnemy;
    ride.itemSeconds = itemsLast ? dt : 0;

    enemy.updateMapFlatMode();
    traps.updateGravitationalFieldSound();
    ride.motion.passTime(dt);
    updateFloat();
    invincibility.update(dt);
    fever.updateFinishFeverMode();
    chain.updateChainStatus();
    enemy.updateEnemyDistance(dt);

    // The flag and the log come before updateRideState(), so a change made there reaches them in
    // the next frame.
    battle.setFlying(isFlight(getRideState()));
    // The labels are indexed by the value of RideState and must keep its order. Several changes
    // between two frames are logged as one, from the first state to the last.
    if (const RideState logged = std::exchange(loggedRideState, getRideState()); logged != loggedRideState)
        logRide(BikeLogTag::BIKE_POSTURE, STATE_LABELS[size_t(logged)], STATE_LABELS[size_t(loggedRideState)]);
    updateRideState(dt);
    placeBike();

    // The shadow goes by the motion, so it is updated after the bike has moved.
    updateShadow(*ride.actionLayer, ride.course, ride.motion);
    enemy.checkStageInsertionEnd();
    fever.updateRemainingFeverTime();
}

// Between battles the bike can't fall. With the next enemy it is let down, as soon as it has ground under it.
void BikeActionController::updateFloat()
{
    using enum BikeMotion::FloatMode;
    BikeMotion& motion = ride.motion;
    // It is hidden in every frame, and shown again only if the motion reports Hovered.
    ride.bike->getLevitationEffect()->setVisible(false);
    // This stands before the release below, so a bike let down in this frame gets its normal fall
    // in the next one at the earliest, even with ground under it.
    if (motion.floatMode == UntilSolidGround && motion.isBackWheelOnAStep())
        motion.floatMode = None;

    // An enemy that is alive now but wasn't in the last frame releases the bike by itself.
    const bool wasAlive = std::exchange(enemyAppeared, ride.battle.enemyIsAlive());
    // The request is read first so that it is used up in every frame. In the other order it would
    // stay pending whenever `wasAlive` is false, and would release a later float.
    const bool isReleased = std::exchange(releaseFloatRequested, false) || !wasAlive;
    if (!enemyAppeared)
        motion.floatMode = Floating;
    else if (isReleased && motion.floatMode == Floating)
        motion.floatMode = UntilSolidGround;
}

void BikeActionController::updateRideState(float dt)
{
    BikeMotion& motion = ride.motion;
    // Each state has one owner for the frame. The map goes on during the search for a recovery
    // point, so that new ground comes along, but during the wait that follows only the backgrounds
    // are updated, with a speed of 0. In a knock-back only speed and map are updated here, as the
    // node is moved elsewhere.
    switch (getRideState()) {
    case Entering: return updateEntering(dt);
    case OnGround:
    case Jump1:
    case Jump2:
    case FreeFall:
    case GoingDownBlock: return updateRiding(dt);
    case FallenDownWait: return motion.updateBikeFallenDownWait();
    case SearchingForRecoveryPoint: travel.updateMap(dt); return motion.updateBikeSearchingForRecoveryPoint(dt);
    case WaitForRecovery: motion.updateBikeWaitForRecovery(); return travel.slideBackgrounds(0, dt);
    case RideState::Flight: return flight.updateNormalFlight(dt);
    case MiniFlight: return updateMiniFlight(dt);
    case FeverFlight: return fever.updateFeverFlight(dt);
    case RideState::Knockback: travel.updateSpeed(dt); return travel.updateMap(dt);
    }
}

void BikeActionController::updateEntering(float dt)
{
    travel.updateSpeed(dt);
    travel.updateMap(dt);
    ride.motion.updateBikeOnGround();
    // Until the motion reports the entrance as done, the state stays Entering. A course that
    // already has fever tiles goes straight on with the fever instead of the ground.
    if (!ride.motion.updateEntering(dt))
        return;
    if (ride.course.feverTileExists())
        fever.resume();
    else
        ride.motion.setState(OnGround);
}

// On the ground or in the air, under the player's control.
void BikeActionController::updateRiding(float dt)
{
    BikeMotion& motion = ride.motion;
    // The state is taken once. The branches below go by it even if the motion changes the state on
    // the way, for instance by landing.
    const RideState state = getRideState();
    magnets.update();
    partsSkills.updateBikePartsSkillCritical();
    travel.updateSpeed(dt);
    travel.updateMap(dt);

    if (state == OnGround) {
        traps.endBounce();
        motion.updateBikeOnGround();
    } else if (!(state == GoingDownBlock ? motion.updateBikeGoingDownBlock(dt) : motion.updateBikeJumping(dt))) {
        // If the motion returns false, the collisions of this frame are left out, but queued item
        // skills are still carried out.
        return items.executeQueuedItemSkills();
    }

    // The node has to be at the new position before the collisions are checked.
    placeBike();
    ride.actionLayer->checkSphereCollisions();
    traps.checkTrapCollisions(dt);
    items.checkItemCollisions();
    lesson.checkTutorialEvents();
    // On the way down a step, the return to the default position, the start of a fever and the
    // queued skills have to wait.
    if (state == GoingDownBlock)
        return;
    motion.updateBikeToDefaultPosition(dt);
    fever.updateStartFeverMode();
    items.executeQueuedItemSkills();
}

void BikeActionController::updateMiniFlight(float dt)
{
    magnets.update();
    partsSkills.updateBikePartsSkillCritical();
    if (!flight.updateMiniFlight(dt))
        return;
    // In a mini flight spheres and items can be gathered, but traps are not checked.
    ride.actionLayer->checkSphereCollisions();
    items.checkItemCollisions();
}

void BikeActionController::updateForBattleResult(float dt)
{
    setFlatMode(true);
    // The speed is set outright, without travel.updateSpeed(), and the ride state is not acted on:
    // only the map moves on.
    ride.motion.speed = ride.behavior.getMapSlideSpeed(0);
    travel.updateMap(dt);
}

void BikeActionController::loadBattleStage(int battle)
{
    ride.course.loadBattleStage(battle);
    lesson.reset();
}

// The counterpart of the read-back in updateActionController(). A position changed in
// `ride.motion` without this call is overwritten by the node's old one in the next frame.
void BikeActionController::placeBike()
{
    ride.bike->setPosition(ride.motion.position);
    ride.bike->setStepRow(ride.motion.getRow());
}

void BikeActionController::updateActionControllerTouchState(float dt)
{
    lesson.update(dt);
    touchController->updateTouch(dt, getRideState() == OnGround);
}

bool BikeActionController::onJumpHandler(bool goDown, float delay)
{
    // The order matters. Nothing reaches the lesson in ending mode, and the lesson is asked before
    // the jump is tried, so it may have taken a tap that leads to no jump. A tap that would rather
    // go down needs canGoDownAfterJumping() as well. The result is true only if the bike has
    // jumped.
    return !endingMode && lesson.answerWithTap(goDown) && (!goDown || ride.motion.canGoDownAfterJumping(delay))
        && ride.motion.jump();
}

void BikeActionController::onGoDownHandler(bool force)
{
    if (!endingMode && lesson.answerWithSwipe())
        ride.motion.goDown(force);
}

void BikeActionController::onMotion(BikeMotion::Event event)
{
    using enum BikeMotion::Event;
    constexpr float TOP_SPEED = BikeBehavior::_sChainSpeedTable.back();
    BikeNode& bike = *ride.bike;
    BikeSoundController& sounds = *ride.soundController;
    // An event may come in the middle of a motion update, before the node has been moved, so it is
    // placed here for the effects that follow.
    placeBike();
    switch (event) {
    case Jumped:
        sounds.playBankEffect(BikeSoundController::JUMP01);
        bike.runFirstJumpAction();
        ride.playBattleVoice(BattleVoiceEngine::JUMP);
        // The engine sounds as at the highest chain speed until the landing sets it back.
        return travel.changeBikeSound(TOP_SPEED);
    case JumpedOffAStep:
        sounds.playBankEffect(BikeSoundController::JUMP01);
        ride.playBattleVoice(BattleVoiceEngine::JUMP);
        return bike.runSecondJumpAction();
    case JumpedInTheAir:
        sounds.playBankEffect(BikeSoundController::JUMP02);
        ride.actionLayer->playAerialJumpEffect();
        ride.playBattleVoice(BattleVoiceEngine::DOUBLE_JUMP);
        return bike.runSecondJumpAction();
    case Hovered: return bike.getLevitationEffect()->setVisible(true);
    case RolledOff: return bike.runFreeFallAction();
    case Landed:
    case LandedFromAFall:
        event == Landed ? bike.runLandingAction() : bike.runLandingAfterFreeFallAction();
        sounds.playBankEffect(BikeSoundController::LANDING);
        ride.actionLayer->playLandingEffect();
        return travel.changeBikeSound();
    case FellOut: return onFallenDown();
    case Reappeared:
        playEffect(ride.token, Sound::Restart);
        bike.runRiseAction();
        // Its new pose shows only from its next step on.
        return engine::mainQueue().async([bike = engine::Ref(ride.bike)] { bike->setVisible(true); });
    // This takes back what onFallenDown() has switched off: treasures, trap interpolation and the
    // engine sound. The bike itself is visible again from Reappeared on. What is added to one side
    // needs its counterpart on the other.
    case Recovered:
        invincibility.startBikeInvincibleByCollision(true);
        ride.actionLayer->setTreasureActive(true);
        ride.actionLayer->getTrapLayer()->enableTrapInterpolation();
        travel.changeBikeSound();
        return bike.runIdleAction();
    }
}

void BikeActionController::onFallenDown()
{
    ride.actionLayer->setTreasureActive(false);
    ride.actionLayer->getTrapLayer()->disableTrapInterpolationUntilEnabledAgain();
    travel.stopBikeSound();
    ride.bike->setVisible(false);
    chain.decreaseChainCount();
    // The callback comes last, when the chain has already been lowered and the bike is hidden.
    callIfSet(ride.events.onBikeFallen);
}

float BikeActionController::getJumpingStoppedTime() const
{
    return touchController->getJumpingStoppedTime();
}

bool BikeActionController::undergroundDragEnabled() const
{
    return ride.actionLayer->undergroundDragEnabled();
}

void BikeActionController::startMultiSkillBackground(bool isTransformation)
{
    // Nothing happens if init() was given no such callback.
    callIfSet(ride.events.onMultiSkillReceived, isTransformation);
}

}
