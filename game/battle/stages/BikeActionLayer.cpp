/*
 * Holds the moving field of the ride: the road, the spheres, items and traps on it, the bike with
 * its companions, and the effects around them. init has to succeed before anything else is called.
 * From then on the caller pushes blocks of the map in at the right, slides the field to the left
 * or right by a distance, and updates the parts with updateActionLayer. There are two movements in
 * height: the camera moves this layer itself, while the frame-out moves partsLayer inside it. Many
 * of the methods hand a call on to one part, often with the bike's position added.
 */
#include "game/battle/stages/BikeActionLayer.h"

#include "engine/actions/Actions.h"
#include "game/assets/BikeAssetFeature.h"
#include "game/battle/stages/BikeNode.h"
#include "game/battle/stages/BikeTrapLayer.h"
#include "game/battle/stages/field/Depth.h"
#include "game/battle/stages/field/ForegroundDecoration.h"
#include "game/battle/stages/field/GrimReaperNode.h"
#include "game/battle/stages/field/ItemField.h"
#include "game/battle/stages/field/RideEffects.h"
#include "game/battle/stages/field/SphereField.h"
#include "game/battle/stages/field/SummonMiruNode.h"
#include "game/battle/stages/road/LaidRoad.h"
#include "game/master/quests/QuestMaster.h"
#include "game/ui/animation/loadTexture.h"

namespace korvan {

using namespace engine;

namespace {

constexpr Point BIKE_POINT{ 0, BikeNode::BIKENODE_SIZE_HEIGHT / 2 - 15 }; // from the bike's position
// The source adds no colour of its own and takes its share away from what lies beneath: 0 leaves
// the ground as it is, 0.25 leaves three quarters of it, and 1 makes it black.
constexpr Blend DARKENING{ BlendFactor::Zero, BlendFactor::OneMinusSourceColor };
constexpr float HEIGHT = ScreenResolution::WIDE_SCREEN_HEIGHT;

// The camera keeps a height of the field between two shares of the screen's.
struct CameraBand {
    float height;
    float lowest;
    float highest;
};

// A positive velocity moves the layer up the screen. That way is the quicker one: from rest the
// full 3000 is reached after 0.75 seconds, while the way down reaches its 1000 after 0.5 seconds.
constexpr float CAMERA_RISE = 4000; // points per second squared
constexpr float CAMERA_FASTEST_RISE = 3000;
constexpr float CAMERA_FALL = 2000;
constexpr float CAMERA_FASTEST_FALL = 1000;

// On the road the camera keeps to the height of the row, so the bike's own small movements don't
// shake it. In the air it follows the bike instead, and the infinite upper bound means that the
// layer isn't moved down until the bike has a row again.
CameraBand getCameraBand(const BikeNode& bike)
{
    if (bike.getStepRow() == BikeNode::IN_THE_AIR)
        return { bike.getPositionY(), 0.2f, INFINITY };
    return bike.getStepRow() == 0 ? CameraBand{ road::topOf(0), 0.6f, 0.65f }
                                  : CameraBand{ road::topOf(1), 0.28f, 0.33f };
}

}

void BikeActionLayer::getRequiredAssets(AssetNames& names)
{
    BikeNode::getRequiredAssets(names);
    SphereField::getRequiredAssets(names);
    RideEffects::getRequiredAssets(names);
    addAssets(names, Resources::Image::BikeShadow);
}

void BikeActionLayer::getRequiredContentAssets(
    AssetNames& names, const BikeAssetFeature& features, const QuestMaster& quest, const std::string& sphereSetId)
{
    BikePulsarStepNode::getRequiredContentAssets(names, features);
    BikeNode::getRequiredContentAssets(names, features, QuestMaster::get(quest.getID()));
    BikeTrapLayer::getRequiredContentAssets(names, features);
    SphereField::getRequiredContentAssets(names, sphereSetId);
    ItemField::getRequiredContentAssets(names, features);
    RideEffects::getRequiredContentAssets(names, features);
    addAssets(names, SummonMiruNode::getCharacterQav(quest));
    // addRiders makes the reaper's node without asking for this feature, but the animation is
    // listed just for quests that have it.
    if (features.getFeatureAvailable(BikeAssetFeature::DEATH_TIMER))
        addAssets(names, Resources::QAV::Reaper);
}

BikeActionLayer::BikeActionLayer() = default;
BikeActionLayer::~BikeActionLayer() = default;

bool BikeActionLayer::init(const AssetToken& assets, const RoadStyle& style, const QuestMaster& quest)
{
    token = assets;
    // The parts hang on a layer of their own so that the camera and the frame-out don't write to
    // the same position. The offset for very wide screens is set once here and kept by the frame
    // moves, which pass the current x along.
    partsLayer = Layer::create();
    partsLayer->setPositionX(ScreenResolution::getOffsetXForSuperWideScreen());
    addChild(partsLayer);

    Node& parts = *partsLayer;
    road = std::make_unique<LaidRoad>(
        token, style, *parts.add(Node::create(), field::SEGMENTS), *parts.add(Node::create(), field::LAMP_LIGHTS));
    spheres = std::make_unique<SphereField>(token, parts);
    items = std::make_unique<ItemField>(token, parts);
    // The effects have to exist before the trap layer, which is given their road effects.
    effects = std::make_unique<RideEffects>(token, parts);
    trapLayer = parts.add(engine::create<BikeTrapLayer>(token, effects->getRoadEffects()), field::TRAPS);
    foreground = parts.add(make<ForegroundDecoration>(), field::FOREGROUND);
    // With a road that isn't sound the riders are not even added, so a layer whose init returned
    // false must not be updated.
    return road->isSound() && addRiders(quest);
}

bool BikeActionLayer::addRiders(const QuestMaster& quest)
{
    shadowSprite = partsLayer->add(Sprite::create(), field::BIKE);
    shadowSprite->showWholeTexture(loadTexture(token, Resources::Image::BikeShadow));
    shadowSprite->setBlend(DARKENING);
    shadowTextureRect = shadowSprite->getTextureRect();

    bikeNode = partsLayer->add(BikeNode::create(token), field::BIKE);
    summonMiruNode = partsLayer->add(engine::create<SummonMiruNode>(token, quest), field::HEROINE);
    grimReaperNode = partsLayer->add(make<GrimReaperNode>(token), field::REAPER);
    return bikeNode && summonMiruNode;
}

void BikeActionLayer::updateActionLayer(float dt, float speed, float mapSpeed, const BikeMapPartsInstance* firstParts,
    const DamageHandler& onGravitationalFieldDamage, bool vulnerable)
{
    // While the parts are framed out, or still on their way back, the camera keeps its height.
    if (!frameOutActive)
        updateCameraPosition(dt);
    // The bike moves first, because the steps below read its position and are meant to get this
    // frame's.
    bikeNode->updateBikeNode(dt);
    // True is the moment of the handover: the figure on the bike, hidden when the flight up began,
    // is shown again.
    if (summonMiruNode->updateMiru(dt, bikeNode->getPosition()))
        bikeNode->setStaticMiruVisible(true);

    trapLayer->updateTrapActivation(firstParts, speed);
    // Hits are measured at getBikePoint, which lies above the position that the effects and
    // spheres below are given.
    trapLayer->updateTraps(
        dt, speed, mapSpeed, getBikePoint(), onGravitationalFieldDamage, vulnerable, *road, firstParts);
    effects->update(dt, bikeNode->getPosition());
    spheres->update(dt, bikeNode->getPosition());
    road->update(dt, speed, bikeNode->getPositionX(), bikeNode->getStepRow());
    updateGrimReaper(dt);
}

void BikeActionLayer::updateCameraPosition(float dt)
{
    const CameraBand band = getCameraBand(*bikeNode);
    // The height's place on the screen as a share of it, with the layer's own shift included. On
    // row 0 a share of 0.5 is below 0.6, so a frame of 1/60 second adds about 67 to the velocity.
    const float share = (getPositionY() + band.height) / HEIGHT;
    if (share < band.lowest)
        cameraVelocity = std::min(cameraVelocity + CAMERA_RISE * dt, CAMERA_FASTEST_RISE);
    else if (share > band.highest)
        cameraVelocity = std::max(cameraVelocity - CAMERA_FALL * dt, -CAMERA_FASTEST_FALL);
    else
        cameraVelocity = 0;

    const float y = getPositionY() + cameraVelocity * dt;
    setPositionY(std::clamp(y, field::LOWEST_CAMERA, field::HIGHEST_CAMERA));
    // A difference means that the limit has cut the movement short. The velocity is dropped then,
    // as it would otherwise build up against the limit and delay the way back.
    if (y != getPositionY())
        cameraVelocity = 0;
}

void BikeActionLayer::pushNewSprites(const BikeReadMapData& block)
{
    // The edge has to be read before pushRight adds the new segment and moves it. The spheres,
    // items and traps of the block are laid out from this same x, so they line up with its piece
    // of road.
    const float x = road->getSegmentsEdgeX();
    road->pushRight(block.step);
    spheres->lay(block, x, getPositionY());
    // Spheres and traps are laid in any case, but items just while the game is active.
    if (gameActive)
        items->lay(block, x, treasureActive);
    trapLayer->pushNewSprites(block, x);
}

void BikeActionLayer::slideBackgroundSprites(float dx)
{
    const field::Slide slide{ dx };
    // Everything that lies on the road moves by the same distance, or things would drift away from
    // the ground they were laid on. The bike stays where it is, and the foreground is moved by
    // updateForegroundSprite.
    trapLayer->slide(dx);
    spheres->slide(slide, getPositionY());
    items->slide(slide);
    effects->slide(dx);
    road->slide(slide);
}

void BikeActionLayer::updateTrapHitEffect(float dt)
{
    // This time runs apart from updateActionLayer, so the caller has to advance the hit effect and
    // the bike's invincibility itself.
    effects->updateTrapHit(dt);
    bikeNode->updateInvincible(dt);
}

void BikeActionLayer::showPoisonEffect()
{
    bikeNode->showPoisonEffect();
    summonMiruNode->showPoisonEffect();
}

void BikeActionLayer::runMiruSummonFlyingUpAction()
{
    // The figure on the bike goes before the flying one starts from the same place, so that there
    // aren't two. updateActionLayer brings it back.
    bikeNode->setStaticMiruVisible(false);
    summonMiruNode->playGoUp(bikeNode->getPosition());
}

void BikeActionLayer::frameOutActionPatrs(float duration)
{
    // Set before the move begins and kept until the parts are back, so the camera stays still all
    // the way.
    frameOutActive = true;
    // The target is a whole screen height below the normal place at 0.
    frameOutAction.start(partsLayer, actions::moveTo(duration, { partsLayer->getPositionX(), -HEIGHT }));
}

void BikeActionLayer::frameInActionParts(float duration)
{
    using namespace actions;
    // The flag falls at the end of the sequence, not at its start. The move lives in
    // frameOutAction, which updateFrameOut steps, so those calls have to go on until the parts are
    // back.
    frameOutAction.start(partsLayer,
        sequence({ moveTo(duration, { partsLayer->getPositionX(), 0 }), call([this] { frameOutActive = false; }) }));
}

void BikeActionLayer::resetFrameOutImmediately()
{
    // The move is cleared first, so that a later step can't carry the parts away from the 0 that
    // is set next.
    frameOutAction.clear();
    partsLayer->setPositionY(0);
    frameOutActive = false;
}

void BikeActionLayer::girlsGoToNextAdventure(std::function<void()> onGone)
{
    using namespace actions;
    // One and a half screen widths take the bike past the right edge from any place on the screen.
    // The move lasts a second, starts slowly and gathers speed, and onGone is called once it is
    // over.
    const Point way{ 1.5f * ScreenResolution::WIDE_SCREEN_WIDTH, 0 };
    bikeNode->runAction(sequence({ easeIn(moveBy(1, way), 3), call(std::move(onGone)) }));
}

// The rest only passes a call on to the part that it concerns.
// clang-format off
void BikeActionLayer::setUpSphereNode(const std::string& sphereSetId)         { spheres->setUp(sphereSetId); }
void BikeActionLayer::setBikeSoundController(BikeSoundController* controller) { trapLayer->setBikeSoundController(controller); }
void BikeActionLayer::setForegroundSpritePath(const std::string& path)        { foreground->setPicture(token, path); }

void BikeActionLayer::updateForegroundSprite(float dt, float dx) { foreground->advance(dt, dx); }
// Steps the frame-out as well as the frame-in, as both use the same action.
void BikeActionLayer::updateFrameOut(float dt)                   { frameOutAction.step(dt); }
void BikeActionLayer::updateGrimReaper(float dt)                 { grimReaperNode->updateGrimReaper(dt, getBikePoint()); }

// True asks for another block through pushNewSprites; the left side has its own question and its
// own push, which takes no block.
bool BikeActionLayer::requiresMoreSprites() const          { return road->requiresMoreSprites(); }
bool BikeActionLayer::requiresMoreLeftSprites() const      { return road->requiresMoreLeftSprites(); }
void BikeActionLayer::pushNewLeftSprites()                 { road->pushLeft(); }
float BikeActionLayer::getRemainingSegmentDistance() const { return road->getRemainingSegmentDistance(); }
float BikeActionLayer::getShadowFactor() const             { return road->getStyle().shadowFactor; }
bool BikeActionLayer::undergroundDragEnabled() const       { return road->getStyle().undergroundDrag; }
void BikeActionLayer::setStageColor(Color color)           { road->setColor(color); }

void BikeActionLayer::setOnGotSphere(SphereHandler handler)                  { spheres->setOnGotSphere(std::move(handler)); }
// Touching is judged at the raised bike point, while collectSpheres gathers around the bike's
// position itself.
void BikeActionLayer::checkSphereCollisions()                                 { spheres->checkCollisions(getBikePoint()); }
void BikeActionLayer::collectSpheres()                                        { spheres->collectAround(bikeNode->getPosition()); }
void BikeActionLayer::changeSpheresElement(Element element)                   { spheres->changeElement(element); }
void BikeActionLayer::changeSpheresAgility(Element element, const SkillComponentMaster& component, float value) { spheres->changeAgility(element, component, value); }
void BikeActionLayer::clearSpheres()                                          { spheres->clear(); }
void BikeActionLayer::clearSphereWarningSigns()                               { spheres->clearSigns(); }

ItemField::Type BikeActionLayer::checkItemCollisions(const BikeBehavior& behavior) { return items->take(getBikePoint(), behavior); }
void BikeActionLayer::clearItems()                                                 { items->clear(); }

BikeNode* BikeActionLayer::getBikeNode() const       { return bikeNode; }
// The one point that stands for the bike in collisions with traps, spheres and items, and for the
// reaper. It lies above the node's position by half the bike's height less 15.
Point BikeActionLayer::getBikePoint() const          { return bikeNode->getPosition() + BIKE_POINT; }
BikeTrapLayer* BikeActionLayer::getTrapLayer() const { return trapLayer; }
Sprite* BikeActionLayer::getShadowSprite() const     { return shadowSprite; }

// The offsets bring the effect down from the bike point towards the wheels: for a bike point at
// 200, 150 the landing plays at 160, 110 and the jump in the air at 200, 110.
void BikeActionLayer::playLandingEffect()      { effects->playOnTheRoad(Resources::QAV::Landing, getBikePoint() - Point(40, 40)); }
void BikeActionLayer::playAerialJumpEffect()   { effects->playOnTheRoad(Resources::QAV::AerialJump, getBikePoint() - Point(0, 40)); }
void BikeActionLayer::playItemCircleEffect()   { effects->playOnTheRoad(Resources::QAV::ItemEffect, getBikePoint()); }
void BikeActionLayer::playHitTrapEffect()      { effects->playTrapHit(getBikePoint()); }
void BikeActionLayer::playFlightEffect()       { effects->flight.play(); }
void BikeActionLayer::stopFlightEffect()       { effects->flight.stop(); }
void BikeActionLayer::playKnockBackEffect()    { effects->knockBack.play(); }
void BikeActionLayer::stopKnockBackEffect()    { effects->knockBack.stop(); }
void BikeActionLayer::showBarrierBreakEffect() { effects->showBarrierBreak(bikeNode->getPosition()); }
void BikeActionLayer::setBarrierDeflectionEffectVisible(bool isVisible) { effects->setBarrierDeflectionVisible(isVisible, bikeNode->getPosition()); }

void BikeActionLayer::runMiruSummonAnimation()        { summonMiruNode->playSummon(); }
void BikeActionLayer::runMiruSummonFlyingDownAction() { summonMiruNode->playGoDown(); }
// clang-format on

}
