/*
 * Plays the leap and the flight through the clouds, up to the moment the screen is white. In the
 * subject step one motion animation leads: its events start the charge, the beam's fire and the
 * white, and its inner movies place the boss and the clouds on each update. When its file is
 * missing, the step starts the beam and the white by itself. The subclass then calls
 * returnToTheGround behind the white, clears it, and later calls startMovingDown. The destructor
 * puts back the layers and the boss if the animation is dropped before that.
 */
#include "game/battle/actions/enemy/BattleAnimBigBossJumpBase.h"

#include "engine/actions/Actions.h"
#include "engine/graphics/nodes/ColorLayer.h"
#include "game/battle/hud/BikeEnemyLayer.h"
#include "game/battle/hud/BikeUnitEffectLayer.h"
#include "game/battle/hud/BikeUnitLayer.h"
#include "game/battle/hud/designArea.h"
#include "game/battle/stages/BikeActionLayer.h"
#include "game/master/enemies/EnemySkillMaster.h"
#include "game/ui/animation/movies.h"
#include "game/ui/removeAndForget.h"

namespace korvan {

using namespace engine;
using namespace engine::actions;
using enum BattleAnimState;

namespace {

constexpr size_t JUMP_SOUND = 0;
constexpr float LEAP_SECONDS = 0.6f;
constexpr float DURATION_MAP_FADE_OUT = 0.5f;
constexpr float CAMERA_RISE = 1500;
constexpr float BACKGROUND_RISE = 320;
constexpr float RISE_SECONDS = 1.5f;
constexpr float RISE_EASE = 1.5f;
constexpr float WHITE_OUT_SECONDS = 0.2f;

enum Z { CLOUD_Z = 1, BEAM_Z, WHITE_Z };
constexpr int SKY_Z = 100; // over all of the background

Ref<QAVNode> addEffect(Node& parent, const AssetToken& token, const std::string& file, int z)
{
    // An empty name or a failed load gives null, and the callers go on without the effect.
    const auto effect = file.empty() ? nullptr : createEffect(token, file);
    if (effect)
        parent.addChild(effect, z);
    return effect;
}

Point getPlaceOf(const QAV::Movie& movie)
{
    // A movie's y counts down from the top and a node's counts up from the bottom. In a design
    // 1000 high, a movie at y 200 lands at 800.
    return { movie.GetX(), getDesignArea().height - movie.GetY() };
}

void updateCloud(QAVNode* cloud, const QAV::Movie* movie, float seconds)
{
    if (!cloud)
        return;
    // A cloud whose movie isn't found keeps its place but still plays.
    if (movie) {
        cloud->setPosition(getPlaceOf(*movie));
        cloud->setScale(movie->GetScaleX(), movie->GetScaleY());
    }
    cloud->update(seconds);
}

}

BattleAnimBigBossJumpBase::~BattleAnimBigBossJumpBase()
{
    releaseCloudQav();
    removeAndForget(motionQav);
    removeAndForget(beamQav);
    removeAndForget(whiteLayer);
    resetCameraMovedUp();
    // Still set when the boss never began to come down, so it has to be put back on its spot here
    // at once.
    if (layerOfAbsentBoss && enemyLayer->getEnemyNode()) {
        enemyLayer->resetEnemySprite();
        enemyLayer->prepareEnemyMovingDown();
        enemyLayer->getEnemyNode()->setPosition(BikeEnemyLayer::getEnemyNodeBasePosition());
        enemyLayer->releaseShadowActionAndResetShadowSprite();
    }
}

bool BattleAnimBigBossJumpBase::updateJump(float seconds)
{
    // Asked before the step begins, so the leap doesn't start until the novel has been played.
    if (requestNovel(NovelTiming::BeforeZoom))
        return true;
    if (step(JUMP).begin()) {
        hideAuras();
        initBigBossJumpAction();
        enemyLayer->startJumpUpShadowAction();
        layerOfAbsentBoss = enemyLayer;
    }
    jumpAction.step(seconds);
    return jumpAction.isRunning();
}

void BattleAnimBigBossJumpBase::initBigBossJumpAction()
{
    const auto fromRest = [this](Point onScreen) {
        // The offsets are meant in screen units, and the node lies in a scaled layer. At a scale
        // of 2, a rise of 800 on the screen is 400 for the node.
        return BikeEnemyLayer::getEnemyNodeBasePosition() + onScreen / enemyLayer->getEnemyScale();
    };
    const auto leap = bezierTo(LEAP_SECONDS, fromRest({ 185, 200 }), fromRest({ 200, 490 }), fromRest({ 200, 800 }));
    // With both delays the jump takes 0.2 + 0.6 + 0.3 = 1.1 seconds.
    jumpAction.start(enemyLayer->getEnemyNode(), sequence({ delay(0.2f), easeIn(leap, 2), delay(0.3f) }));
    playSkillSound(JUMP_SOUND);
}

bool BattleAnimBigBossJumpBase::updateSubject(float seconds)
{
    if (step(SUBJECT).begin()) {
        moveCameraUp();
        enemyLayer->changeToJumpAttackMode();
        if (Node* enemy = enemyLayer->getEnemyNode())
            enemy->setPosition(BikeEnemyLayer::getEnemyNodeBasePosition() + Point(getEnemyLayerShift().x, 0));
        initBigBossMotionQav();
    }
    updateEnemyAndClouds(seconds);
    // The novel is asked for only after the charge has been reached, or at once when there is no
    // motion to wait for.
    if ((motionQav && !chargeReached) || requestNovel(NovelTiming::AfterZoom))
        return true;

    // Reached on each update from here on, but the charge starts once. It does nothing if the
    // motion's event has already started the beam, and starts it here when a novel had to come
    // first.
    startChargingBeam();
    // No motion means no event that would start the white, and the step would never end.
    if (!motionQav)
        startWhiteOutScreen();
    if (beamQav)
        beamQav->update(seconds);
    if (!whiteOut.isFinished)
        return true;

    releaseCloudQav();
    return false;
}

// The camera's rise is shown by lowering the layers instead. The background sinks 320 while the
// units sink 1500, which makes it look far away.
void BattleAnimBigBossJumpBase::moveCameraUp()
{
    actionLayer->frameOutActionPatrs(DURATION_MAP_FADE_OUT);
    undoWhenDropped([road = Ref(actionLayer)] { road->resetFrameOutImmediately(); });

    const auto lower = [this](Node* layer, float distance) {
        // The place is noted before the move is registered, as resetCameraMovedUp returns the
        // layer to exactly this point.
        loweredLayers.emplace_back(layer, layer->getPosition());
        actionUpdater.registerAction(layer, easeOut(moveBy(RISE_SECONDS, { 0, -distance }), RISE_EASE));
    };
    lower(backgroundLayer, BACKGROUND_RISE);
    lower(unitLayer, CAMERA_RISE);
    lower(enemyLayer, CAMERA_RISE);
}

void BattleAnimBigBossJumpBase::resetCameraMovedUp()
{
    // Taking the list out leaves it empty, so the destructor's call after returnToTheGround moves
    // nothing. The actions are cleared before the place is set, or a rise still running would
    // lower the layer again.
    for (const auto& [layer, place] : std::exchange(loweredLayers, {})) {
        actionUpdater.clearActions(layer);
        layer->setPosition(place);
    }
}

BattleAnimBigBossJumpBase::CloudFiles BattleAnimBigBossJumpBase::getCloudFiles() const
{
    return { Resources::getPath(Resources::QAV::BgCloud), Resources::getPath(Resources::QAV::BgCloudHorizontal) };
}

void BattleAnimBigBossJumpBase::initBigBossMotionQav()
{
    motionQav = addEffect(*enemyLayer, assetToken, Resources::getPath(Resources::QAV::LongDistanceBattle), 0);
    if (!motionQav)
        return;

    motionQav->setPosition(getDesignArea().center());
    QAV::Animation& motion = motionQav->getAnimation();
    motion.AddEventHandler("enemyAttackCharge", [this] {
        chargeReached = true;
        // With a novel due at this moment, the beam waits for updateSubject, which starts it after
        // the novel.
        if (getNovelPlaybackTiming() != NovelTiming::AfterZoom)
            startChargingBeam();
    });
    motion.AddEventHandler("shake", [this] { onShake(); });
    motion.AddEventHandler("enemyAttackFire", [this] { playLabel(beamQav, "effect", "fire"); });
    motion.AddEventHandler("enemyAttackChangeViewBegin", [this] { startWhiteOutScreen(); });
    motion.AddEventHandler("enemyAttackEnd", [this] { removeAndForget(motionQav); });

    const CloudFiles clouds = getCloudFiles();
    cloudQav = addEffect(*unitEffectLayer, assetToken, clouds.passing, CLOUD_Z);
    cloudHorizontalQav = addEffect(*backgroundLayer, assetToken, clouds.horizontal, SKY_Z);
}

void BattleAnimBigBossJumpBase::updateEnemyAndClouds(float seconds)
{
    // Holds the animation through its own update, since its "enemyAttackEnd" event clears
    // motionQav meanwhile.
    const Ref<QAVNode> motion = motionQav;
    if (!motion)
        return;

    motion->update(seconds);
    if (const QAV::Movie* boss = motion->findMovie("enemy")) {
        // The layer is sinking while the boss flies, so its present shift is taken off to keep the
        // boss where the motion shows it. With the layer 1500 too low, the boss is set 1500 higher
        // inside it.
        enemyLayer->setEnemyPosition(getPlaceOf(*boss) - getEnemyLayerShift());
        enemyLayer->setEnemyScaleX(boss->GetScaleX());
        enemyLayer->setEnemyScaleY(boss->GetScaleY());
        enemyLayer->setEnemyRotation(boss->GetRotation());
    }
    updateCloud(cloudQav, motion->findMovie("cloud"), seconds);
    updateCloud(cloudHorizontalQav, motion->findMovie("cloudHorizontal"), seconds);
}

Point BattleAnimBigBossJumpBase::getEnemyLayerShift() const
{
    return enemyLayer->getPosition() - getDesignArea().center();
}

void BattleAnimBigBossJumpBase::startChargingBeam()
{
    if (!charge.start())
        return;

    // Shown first, because announceSkill leaves the signboard out when the novel comes after the
    // zoom. In the other cases its own call then finds the signboard already shown.
    playEnemySkillKanban();
    announceSkill();
    beamQav = addEffect(*unitEffectLayer, assetToken, entryOf(getSkill().getQavBulletPathList(), 0), BEAM_Z);
    if (beamQav)
        beamQav->setPosition(enemyLayer->getEnemySpriteDefaultPosition() + getEnemyLayerShift());
    onBeamEvent("end", [this] { removeAndForget(beamQav); });
}

void BattleAnimBigBossJumpBase::onBeamEvent(const std::string& event, std::function<void()> handler)
{
    if (beamQav)
        beamQav->getAnimation().AddEventHandler(event, std::move(handler));
}

void BattleAnimBigBossJumpBase::playBeam(std::string_view label)
{
    // The later steps wait for the beam's events or for its removal, so a beam that can't play
    // must not stay.
    if (playLabel(beamQav, "effect", label))
        beamQav->setVisible(true);
    else
        removeAndForget(beamQav);
}

void BattleAnimBigBossJumpBase::updateMotionAndBeam(float seconds)
{
    // The list holds references of its own, so an event that clears one of the members during the
    // update doesn't destroy the node being updated.
    for (const Ref<QAVNode>& animation : { motionQav, beamQav }) {
        if (animation)
            animation->update(seconds);
    }
}

// The white reaches a screen beyond every edge, since the camera moves its layer while it is up.
void BattleAnimBigBossJumpBase::startWhiteOutScreen()
{
    if (!whiteOut.start())
        return;

    const Size screen = visibleSize();
    // Three screens wide and shifted back by one: with a screen 1000 wide it reaches from -1000 to
    // 2000. The same holds for the height.
    whiteLayer = ColorLayer::create({ 255, 255, 255, 0 }, { screen.width * 3, screen.height * 3 });
    whiteLayer->setPosition({ -screen.width, -screen.height });
    unitEffectLayer->addChild(whiteLayer, WHITE_Z);
    actionUpdater.registerAction(
        whiteLayer, sequence({ fadeIn(WHITE_OUT_SECONDS), call([this] { whiteOut.isFinished = true; }) }));
}

void BattleAnimBigBossJumpBase::clearWhiteOutScreen(std::function<void()> onClear)
{
    // The callback comes last, so what it starts is seen without any white over it.
    actionUpdater.registerAction(
        whiteLayer, sequence({ fadeOut(WHITE_OUT_SECONDS), removeSelf(), call(std::move(onClear)) }));
}

void BattleAnimBigBossJumpBase::returnToTheGround()
{
    // Settles the blocker before a subclass can call callBlocker, which does nothing without one.
    calcBlock();
    enemyLayer->resetEnemySprite();
    enemyLayer->prepareEnemyMovingDown();
    resetCameraMovedUp();
    if (beamQav)
        beamQav->setVisible(false);
}

void BattleAnimBigBossJumpBase::startMovingDown()
{
    // From now on the layer brings the boss down by itself, and the destructor must not set it
    // back.
    layerOfAbsentBoss = nullptr;
    enemyLayer->startMovingDownFromJumpAttacking();
}

void BattleAnimBigBossJumpBase::releaseCloudQav()
{
    removeAndForget(cloudQav);
    removeAndForget(cloudHorizontalQav);
}

void BattleAnimBigBossJumpBase::cleanup()
{
    BattleAnimEnemyBase::cleanup();
    removeAndForget(motionQav);
    removeAndForget(beamQav);
}

}
