/*
 * Carries one trap through its life on the road, as directed by its row in the table of kinds.
 * place puts it on a cell, activateIfDue arms it once the cell is near enough, step moves and
 * animates it, slide scrolls it with the road, and meet tests it against the bike. What changes on
 * the way is kept in `life`, which retire clears so that the node can be placed again. The beam
 * and the field override some of these steps.
 */
#include "game/battle/stages/traps/BikeTrapNode.h"

#include "game/assets/assetPath.h"
#include "game/base/Random.h"
#include "game/battle/stages/road/LaidRoad.h"
#include "game/battle/stages/traps/BikeGravitationalFieldTrapNode.h"
#include "game/battle/stages/traps/BikeTrapLaserNode.h"
#include "game/ui/animation/movies.h"

namespace korvan {

using namespace engine;
using Collision = BikeTrapLayer::Collision;

namespace {
constexpr int LONGEST_HEAD_START = 2000; // milliseconds, so that rubble doesn't tumble in step
}

Ref<BikeTrapNode> BikeTrapNode::create(const AssetToken& token, const TrapKind& kind)
{
    if (kind.nature == TrapKind::BEAM)
        return engine::create<BikeTrapLaserNode>(token, kind);
    if (kind.nature == TrapKind::FIELD)
        return engine::create<BikeGravitationalFieldTrapNode>(token, kind);
    return engine::create<BikeTrapNode>(token, kind);
}

bool BikeTrapNode::init(const AssetToken& token, const TrapKind& ownKind)
{
    kind = &ownKind;
    if (!initWithQAVFile(assetPath(token, kind->file), true))
        return false;
    getAnimation().AddEventHandler("end", [this](QAV::Movie&) { retire(); });
    setRotation(kind->rotation);
    return true;
}

void BikeTrapNode::place(Point cell, int)
{
    getAnimation().Reset();
    // Comes after the reset, which would undo the head start.
    if (kind->nature == TrapKind::TUMBLING)
        update(static_cast<float>(Random::getInstance()->getRandomInt(0, LONGEST_HEAD_START)) / 1000);
    life = { .inUse = true, .base = cell };
    setPosition(cell);
    setVisible(kind->nature == TrapKind::LURKING);
}

void BikeTrapNode::retire()
{
    life = {};
    setVisible(false);
}

float BikeTrapNode::getSecondsToCell(float speed) const
{
    return (life.base.x - road::BIKE_X) / speed;
}

void BikeTrapNode::activateIfDue(const TrapApproach& approach)
{
    // Both limits have to be met. The speed is a divisor here, so it must not be 0.
    if (life.base.x - road::BIKE_X <= kind->arming.points && getSecondsToCell(approach.speed) <= kind->arming.seconds)
        activateTrap(approach);
}

void BikeTrapNode::activateTrap(const TrapApproach& approach)
{
    // Taken before the offset goes into the base, so the first position is timed by the cell
    // itself.
    life.secondsLeft = getSecondsToCell(approach.speed);
    life.base += kind->offset;
    life.activated = true;
    life.interpolated = approach.isInterpolated;
    // The path gives the way still to go: a trap that flies level at 250 a second and has 2
    // seconds left starts 500 points beyond its base.
    setPosition(life.base + kind->path(life.secondsLeft));
    setVisible(true);

    if (kind->nature == TrapKind::LURKING)
        playLabel(this, MOVIE, "open");
    // A kind that arms at once may still be far off the screen, so its sound is left to move,
    // which waits until the trap is in view.
    if (!kind->armsAtOnce())
        playSoundOnce(approach.sounds);
}

void BikeTrapNode::step(const TrapFrame& frame)
{
    // A broken trap no longer moves along its path, but it is still updated below, so that its
    // break animation plays.
    if (life.activated && !life.broken)
        move(frame);
    if (isVisible())
        update(frame.dt);
}

void BikeTrapNode::move(const TrapFrame& frame)
{
    const bool goesBySpeed = life.interpolated && frame.speed > 0;
    // Going by speed keeps the trap in step with the road when the bike speeds up or slows down.
    // Otherwise, or when the speed is 0 and can't divide, the clock runs on. The time turns
    // negative once the base has passed the bike, and the path then leads on beyond it.
    life.secondsLeft = goesBySpeed ? getSecondsToCell(frame.speed) : life.secondsLeft - frame.dt;
    const Point position = life.base + kind->path(life.secondsLeft);
    setPosition(position);

    if (position.x <= visibleSize().width && position.y <= visibleSize().height)
        playSoundOnce(frame.sounds);
    // Rubble can break only beyond its base, where its path leads below it: at -0.1 seconds it is
    // about 41 points to the left and 29 down.
    if (kind->nature == TrapKind::TUMBLING && position.x < life.base.x && frame.road.isSolidAt(position)) {
        runEffectBreak();
        playTrapSound(frame.sounds, BikeSoundController::RUBBLE_BREAK);
    }
}

void BikeTrapNode::slide(float dx)
{
    // A shape that reaches far to the right keeps the trap in use for longer. With a right end of
    // 955 and the screen's left edge at 0, it retires once its position is below -955.
    slideOut(dx, std::max(TAIL, kind->shape.box.maxX() - field::leftEdge()));
}

void BikeTrapNode::slideOut(float dx, float tail)
{
    // Base and position shift together, as the next move works out the position from the base
    // again.
    life.base.x -= dx;
    setPositionX(getPositionX() - dx);
    if (getPositionX() + tail < 0)
        retire();
}

void BikeTrapNode::meet(TrapContact& contact)
{
    const bool isStompable = kind->nature == TrapKind::STOMPABLE;
    if (life.hit || life.broken || (isStompable && contact.passesAbove(*this)))
        return;

    const auto& [radius, box] = kind->shape;
    // A touch uses the trap up, even when a bounce under way means that nothing is merged below.
    life.hit = radius > 0 ? getPosition().distanceTo(contact.bike) <= BIKE_RADIUS + radius
                          : touchesBike({ getPosition() + box.origin, box.size }, contact.bike);
    if (!life.hit)
        return;

    if (isStompable && contact.stomping) {
        runEffectBreak();
        contact.merge(Collision::BOUNCE, kind->type);
    } else if (!isStompable || !contact.bounceUnderWay) {
        contact.merge(kind->nature == TrapKind::TUMBLING ? Collision::KNOCK_BACK : Collision::HIT, kind->type);
    }
}

void BikeTrapNode::playSoundOnce(BikeSoundController* sounds)
{
    if (!std::exchange(life.soundPlayed, true) && kind->sound)
        playTrapSound(sounds, *kind->sound);
}

void BikeTrapNode::runEffectBreak()
{
    playLabel(this, findMovie(MOVIE) ? MOVIE : "trap", "break");
    life.broken = true;
}

}
