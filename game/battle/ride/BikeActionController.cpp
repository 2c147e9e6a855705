#include "game/battle/ride/BikeActionController.h"

#include "game/assets/BikeAssetFeature.h"
#include "game/assets/assetPath.h"
#include "game/base/callIfSet.h"
#include "game/battle/ride/BikeMapSequence.h"
#include "game/battle/ride/controller/updateShadow.h"
#include "game/battle/ride/logRide.h"
#include "game/battle/ride/touch/BikeDefaultTouchController.h"
#include "game/battle/ride/touch/BikeSplitScreenTouchController.h"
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

using enum RideState;
using Sound = Resources::Sound;

constexpr float AFTER_FLIGHT_GUARD = 0.2f;
constexpr float KNOCKBACK_BRAKE = 4; // times the usual acceleration

// As the battle log names them.
constexpr std::string_view STATE_LABELS[] = { "入場", "接地", "ジャンプ１", "ジャンプ２", "自由落下", "落下待機中",
    "復帰位置検索中", "復帰待機中", "１段降りる", "飛翔(大)", "飛翔(小)", "飛翔(フィーバー)", "ノックバック" };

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

BikeActionController::BikeActionController()
    : battle(*BikeState::getInstance())
    , mapSequence(std::make_unique<BikeMapSequence>())
    , motion(*mapSequence, behavior, *this)
{
}

BikeActionController::~BikeActionController() = default;

bool BikeActionController::init(
    const Stage& stage, BikeActionControllerCallbacks handlers, bool isResumed, bool isRetry)
{
    if (!mapSequence->init(isResumed, isRetry))
        return false;

    assetToken = stage.token;
    actionLayer = stage.actionLayer;
    backgroundLayer = stage.backgroundLayer;
    backgroundSubLayer = stage.backgroundSubLayer;
    soundController = stage.soundController;
    soulGaugeController = stage.soulGaugeController;
    bike = actionLayer->getBikeNode();
    callbacks = std::move(handlers);
    isLightweight = UserSettings::isBattleLightweightMode();
    const auto& scenario = battle.getQuest()->getScenarioMaster();
    isQuestMemory = scenario && scenario->isQuestMemory();

    if (UserSettings::isSplitScreenMode())
        touchController = std::make_unique<BikeSplitScreenTouchController>(*actionLayer);
    else
        touchController = std::make_unique<BikeDefaultTouchController>(*actionLayer);
    touchController->setJumpCallback(std::bind_front(&BikeActionController::onJumpHandler, this));
    touchController->setGoDownCallback(std::bind_front(&BikeActionController::onGoDownHandler, this));

    fillMapSpritesToLayer(false);
    actionLayer->setForegroundSpritePath(backgroundLayer->getForegroundSprite());
    changeBikeSound();
    motion.placeAtStart();
    placeBike();
    return true;
}

void BikeActionController::updateActionController(float dt, BikeSceneState sceneState)
{
    actionLayer->updateActionLayer(
        dt, motion.speed, mapSpeed, mapSequence->getFirstMapPartsInstance(),
        [this](const auto& group, float strength) { onGotSphere(group, strength); },
        [this](int damage) { onGravitationalFieldDamage(damage); }, getIsVulnerableToTrap());
    motion.position = bike->getPosition(); // a knock-back and the drive out of the picture move the node itself
    itemSeconds = isInBattle() && battle.getRecordingTime() && sceneState != BikeSceneState::AnimationEnemy ? dt : 0;

    updateMapFlatMode();
    updateGravitationalFieldSound();
    motion.passTime(dt);
    updateFloat();
    updateBikeInvincibleByCollision(dt);
    updateBikeInvincibleItem();
    if (afterFlightTime && (*afterFlightTime += dt) > AFTER_FLIGHT_GUARD)
        afterFlightTime.reset();
    updateFinishFeverMode();
    updateChainStatus();
    updateEnemyDistance(dt);

    battle.setFlying(isFlight(getRideState()));
    if (const RideState logged = std::exchange(loggedRideState, getRideState()); logged != loggedRideState)
        logRide(BikeLogTag::BIKE_POSTURE, STATE_LABELS[size_t(logged)], STATE_LABELS[size_t(loggedRideState)]);
    updateRideState(dt);
    placeBike();

    updateShadow(*actionLayer, *mapSequence, motion);
    checkStageInsertionEnd();
    updateRemainingFeverTime();
}

void BikeActionController::updateRideState(float dt)
{
    switch (getRideState()) {
    case Entering: return updateEntering(dt);
    case OnGround:
    case Jump1:
    case Jump2:
    case FreeFall:
    case GoingDownBlock: return updateRiding(dt);
    case FallenDownWait: return motion.updateBikeFallenDownWait();
    case SearchingForRecoveryPoint: updateMap(dt); return motion.updateBikeSearchingForRecoveryPoint(dt);
    case WaitForRecovery: motion.updateBikeWaitForRecovery(); return slideBackgrounds(0, dt);
    case Flight: return updateNormalFlight(dt);
    case MiniFlight: return updateMiniFlight(dt);
    case FeverFlight: return updateFeverFlight(dt);
    case RideState::Knockback: updateSpeed(dt); return updateMap(dt);
    }
}

void BikeActionController::updateEntering(float dt)
{
    updateSpeed(dt);
    updateMap(dt);
    motion.updateBikeOnGround();
    if (!motion.updateEntering(dt))
        return;
    if (!mapSequence->feverTileExists())
        return motion.setState(OnGround);

    startFeverFlight();
    callIfSet(callbacks.onFeverStarted, 0, true, false);
}

// On the ground or in the air, under the player's control.
void BikeActionController::updateRiding(float dt)
{
    const RideState state = getRideState();
    updateBikeMagnet();
    updateBikePartsSkills();
    updateSpeed(dt);
    updateMap(dt);

    if (state == OnGround) {
        bounced = false;
        motion.updateBikeOnGround();
    } else if (!(state == GoingDownBlock ? motion.updateBikeGoingDownBlock(dt) : motion.updateBikeJumping(dt))) {
        return executeQueuedItemSkills();
    }

    placeBike();
    checkSphereCollisions();
    checkTrapCollisions(dt);
    checkItemCollisions();
    checkTutorialEvents();
    if (state == GoingDownBlock)
        return;
    motion.updateBikeToDefaultPosition(dt);
    updateStartFeverMode();
    executeQueuedItemSkills();
}

void BikeActionController::updateForBattleResult(float dt)
{
    setFlatMode(true);
    motion.speed = behavior.getMapSlideSpeed(0);
    updateMap(dt);
}

void BikeActionController::updateSpeed(float dt)
{
    if (knockback.time > 0)
        return updateKnockback(dt);

    const bool isBraking = isBeingKnockedBack() && motion.speed < 0;
    motion.speed += behavior.getMapSlideAcceleration() * (isBraking ? KNOCKBACK_BRAKE : 1) * dt;
    if (isBeingKnockedBack() && motion.speed >= 0)
        clearRoadAfterKnockback();

    BikeTrapLayer& traps = *actionLayer->getTrapLayer();
    const float pull = getIsVulnerableToTrap() ? traps.getGravitationalFactor(actionLayer->getBikePoint()) : 1;
    if (std::exchange(inGravitationalField, pull != 1) != (pull != 1))
        inGravitationalField ? traps.disableTrapInterpolationUntilEnabledAgain() : traps.enableTrapInterpolation();

    mapSpeed = static_cast<float>(mapSequence->getSpeedFromMap(motion.position.x, behavior));
    if (motion.speed > pull * mapSpeed) {
        motion.speed = pull * mapSpeed;
        if (knockback.phase == Knockback::SpeedingUp)
            knockback.phase = Knockback::OnFlatRoad;
    }
    bike->runSmokeAction(getRideState() == OnGround, motion.speed);
    changeBikeSound(motion.speed);
}

void BikeActionController::updateMap(float dt)
{
    const float distance = motion.speed * dt;
    mapSequence->slideMapData(distance);
    if (knockback.phase == Knockback::OnFlatRoad && !mapIsFlatten())
        knockback.phase = Knockback::None;

    actionLayer->updateForegroundSprite(dt, distance);
    actionLayer->slideBackgroundSprites(distance);
    fillMapSpritesToLayer(distance < 0);
    BattleScript::ofRun().onRidden(*backgroundLayer, distance);
    slideBackgrounds(distance, dt);
}

void BikeActionController::slideBackgrounds(float distance, float dt)
{
    if (isLightweight)
        return;
    backgroundLayer->slide(distance, actionLayer->getPositionY(), dt);
    if (backgroundSubLayer)
        backgroundSubLayer->slide(distance, actionLayer->getPositionY(), dt);
}

void BikeActionController::fillMapSpritesToLayer(bool isBackward)
{
    if (isBackward) {
        while (actionLayer->requiresMoreLeftSprites())
            actionLayer->pushNewLeftSprites();
        return;
    }

    if (isQuestMemory)
        actionLayer->setTreasureActive(false);
    while (actionLayer->requiresMoreSprites()) {
        BikeReadMapData block;
        mapSequence->readNextMapData(block);
        actionLayer->pushNewSprites(block);
    }
}

// Between battles the bike can't fall. With the next enemy it is let down, as soon as it has ground under it.
void BikeActionController::updateFloat()
{
    using enum BikeMotion::FloatMode;
    bike->getLevitationEffect()->setVisible(false);
    if (motion.floatMode == UntilSolidGround && motion.isBackWheelOnAStep())
        motion.floatMode = None;

    const bool wasAlive = std::exchange(enemyAppeared, battle.enemyIsAlive());
    const bool isReleased = std::exchange(releaseFloatRequested, false) || !wasAlive;
    if (!enemyAppeared)
        motion.floatMode = Floating;
    else if (isReleased && motion.floatMode == Floating)
        motion.floatMode = UntilSolidGround;
}

void BikeActionController::placeBike()
{
    bike->setPosition(motion.position);
    bike->setStepRow(motion.getRow());
}

bool BikeActionController::isInBattle() const
{
    return battle.getHp() > 0 && battle.enemyIsAlive();
}

bool BikeActionController::isSpecificMap() const
{
    return mapSequence->isSpecificStage();
}

void BikeActionController::loadBattleStage(int battleIndex)
{
    mapSequence->loadBattleStage(battleIndex);
    tutorialEvent = nullptr;
    tutorialControlEnabled = false;
}

}
