/*
 * Lays the traps of each road block, arms and steps them, and tells what the bike touches.
 * pushNewSprites puts each trap into a pooled node from `traps` and each bird into the flock. From
 * then on updateTrapActivation arms those that wait, updateTraps steps them, slide carries them
 * with the road and checkTrapsCollision puts the bike to them. Nothing here takes a node out of
 * `traps`, so loops that care only for traps on the road must ask isInUse. init has to come before
 * the first block, because birds are made with the effect layer that it stores.
 */
#include "game/battle/stages/BikeTrapLayer.h"

#include "game/assets/assetPath.h"
#include "game/battle/rules/road/BikeReadMapData.h"
#include "game/battle/stages/field/FieldGeometry.h"
#include "game/battle/stages/traps/BikeGravitationalFieldTrapNode.h"
#include "game/battle/stages/traps/PlumecrashFlock.h"

namespace korvan {

using namespace engine;
using Field = BikeGravitationalFieldTrapNode;

namespace {

constexpr float COLUMN_WIDTH = 50;
constexpr int BIRDS_Z = 1;
constexpr float DEEPEST_PITCH = -12; // semitones

// Infinite without a field.
float distanceToNearestField(const std::vector<BikeTrapNode*>& traps, Point bike)
{
    float nearest = INFINITY;
    for (const BikeTrapNode* trap : traps) {
        if (trap->isInUse() && trap->getKind().nature == TrapKind::FIELD)
            nearest = std::min(nearest, trap->getPosition().distanceTo(bike));
    }
    return nearest;
}

}

void BikeTrapLayer::getRequiredContentAssets(AssetNames& names, const BikeAssetFeature& features)
{
    for (const TrapKind& kind : TrapKind::getAll()) {
        if (features.getFeatureAvailable(kind.feature))
            addAssets(names, kind.file);
    }
    if (features.getFeatureAvailable(BikeAssetFeature::TRAP_PLUMECRASH))
        addAssets(names, Resources::Image::Plumecrash, Resources::QAV::Feather);
}

BikeTrapLayer::BikeTrapLayer() = default;
BikeTrapLayer::~BikeTrapLayer() = default;

bool BikeTrapLayer::init(const AssetToken& assets, OneShotEffects& effectLayer)
{
    // Only the address of the effect layer is kept, and placeBird follows it later, so the layer
    // must still exist when the first bird comes.
    token = assets;
    effects = &effectLayer;
    return true;
}

// A trap whose file is missing ends the block.
void BikeTrapLayer::pushNewSprites(const BikeReadMapData& block, float x)
{
    for (int column = 0; column < BikeReadMapData::TRAP_COLUMNS; ++column) {
        for (int row = 0; row < TrapInstance::SLOTS; ++row) {
            const auto [type, parameter] = block.traps[column].slots[row];
            // With x at 300, column 2 and row 1 give a cell at 400, 50 points above road::GROUND.
            const Point cell{ x + COLUMN_WIDTH * static_cast<float>(column), field::heightOfCell(row) };
            // Birds are sorted out first because the flock holds them, not `traps`; they never end
            // the block, and their parameter goes unused. An empty cell must not reach place,
            // whose false would end the block.
            if (PlumecrashFlock::isBird(type))
                placeBird(type, cell);
            else if (type != TrapMaster::Type::EMPTY && !place(type, cell, parameter))
                return;
        }
    }
}

// False when there is no node to place, either because the type has no TrapKind or because its
// node can't be created.
bool BikeTrapLayer::place(TrapMaster::Type type, Point cell, int parameter)
{
    BikeTrapNode* trap = findUnusedObject(type);
    if (trap)
        trap->place(cell, parameter);
    return trap;
}

void BikeTrapLayer::placeBird(TrapMaster::Type type, Point cell)
{
    if (!birds)
        birds = add(make<PlumecrashFlock>(token, *effects), BIRDS_Z);
    birds->place(type, cell);
}

// A node gets its kind when it is created, so it can only be used again for the same type. The
// pool grows only when every node of that type is in use.
BikeTrapNode* BikeTrapLayer::findUnusedObject(TrapMaster::Type type)
{
    for (BikeTrapNode* trap : traps) {
        if (!trap->isInUse() && trap->getKind().type == type)
            return trap;
    }

    const TrapKind* kind = TrapKind::find(type);
    const Ref<BikeTrapNode> trap = kind ? BikeTrapNode::create(token, *kind) : nullptr;
    if (trap) {
        // As a child the node outlives the local Ref. `traps` holds bare pointers, so a child must
        // not be removed while its entry stays.
        addChild(trap);
        traps.push_back(trap);
    }
    return trap;
}

// Nothing can be timed for a bike that stands or is thrown back. A trap that it has passed unarmed holds up the next.
void BikeTrapLayer::updateTrapActivation(const BikeMapPartsInstance* instance, float speed)
{
    if (speed <= 0)
        return;

    const TrapApproach approach{ speed, trapInterpolationEnabled, instance, soundController };
    for (BikeTrapNode* trap : traps) {
        if (!trap->isWaiting())
            continue;
        // The next is the later one in `traps`, where nodes stand in the order they were made.
        // This return skips the birds of this frame as well.
        if (trap->getSecondsToCell(speed) < 0)
            return;
        trap->activateIfDue(approach);
    }
    if (birds)
        birds->launch(approach);
}

void BikeTrapLayer::updateTraps(float dt, float speed, float courseSpeed, Point bike,
    const DamageHandler& onFieldDamage, bool vulnerable, const LaidRoad& road, const BikeMapPartsInstance* instance)
{
    // One frame is shared by all traps. Those out of use are stepped too, so step must cope with
    // them.
    const TrapFrame frame{ dt, speed, courseSpeed, bike, vulnerable, onFieldDamage, road, instance, soundController };
    for (BikeTrapNode* trap : traps)
        trap->step(frame);
    if (birds)
        birds->update(dt);
}

void BikeTrapLayer::slide(float dx)
{
    for (BikeTrapNode* trap : traps) {
        if (trap->isInUse())
            trap->slide(dx);
    }
    if (birds)
        birds->slide(dx);
}

BikeTrapLayer::Collision BikeTrapLayer::checkTrapsCollision(Point bike, bool stomping, bool airborne,
    bool bounceUnderWay, const BikeMapPartsInstance* instance, TrapMaster::Type* hitType)
{
    // The same contact passes through every trap in use and then the birds. The loop doesn't stop
    // at a hit, so which of several counts is settled inside meet.
    TrapContact contact{ bike, stomping, airborne, bounceUnderWay, instance };
    for (BikeTrapNode* trap : traps) {
        if (trap->isInUse())
            trap->meet(contact);
    }
    if (birds)
        birds->meet(contact);

    // Without a hit the caller's variable keeps its old value, so the result has to be looked at
    // first.
    if (hitType && contact.result != Collision::NONE)
        *hitType = contact.hitType;
    return contact.result;
}

float BikeTrapLayer::getGravitationalFactor(Point bike) const
{
    // At the centre of a field this is SLOWEST, at half the radius the mean of SLOWEST and 1. From
    // the radius outwards the share is capped at 1, which also covers the infinite distance when
    // there is no field.
    return std::lerp(Field::SLOWEST, 1.f, std::min(distanceToNearestField(traps, bike) / Field::RADIUS, 1.f));
}

void BikeTrapLayer::getGravitationalFieldSoundFactor(Point bike, float* volume, float* pitch) const
{
    const float distance = distanceToNearestField(traps, bike);
    // Full from the radius inwards, 0.5 midway between radius and sound range, and 0 from there
    // on.
    if (volume)
        *volume = std::clamp((Field::SOUND_RANGE - distance) / (Field::SOUND_RANGE - Field::RADIUS), 0.f, 1.f);
    // At half the radius the pitch is -6 semitones; outside the radius it isn't lowered.
    if (pitch)
        *pitch = DEEPEST_PITCH * std::max(1 - distance / Field::RADIUS, 0.f);
}

void BikeTrapLayer::disableTrapInterpolationUntilEnabledAgain()
{
    // The flag is for traps that arm later, as it travels in their TrapApproach; the loop is for
    // those that are already under way.
    trapInterpolationEnabled = false;
    std::ranges::for_each(traps, &BikeTrapNode::stopInterpolating);
}

void BikeTrapLayer::removeAllTraps()
{
    // The nodes stay in the pool, and findUnusedObject can hand them out again.
    std::ranges::for_each(traps, &BikeTrapNode::retire);
    if (birds)
        birds->clear();
}

void BikeTrapLayer::forEachTrap(const std::function<void(TrapMaster::Type, const Node&)>& visit) const
{
    for (const BikeTrapNode* trap : traps) {
        if (trap->isInUse())
            visit(trap->getKind().type, *trap);
    }
    // Birds are reached by child index, so the flock must hold nothing but birds. The check for a
    // null flock is part of the loop's condition.
    for (size_t index = 0; birds && index < birds->getChildren().size(); ++index)
        visit(birds->getBird(index).type, birds->getBird(index));
}

}
