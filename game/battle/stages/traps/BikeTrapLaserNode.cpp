/*
 * Runs a beam through its states by a countdown in points of travel, which move lowers by the
 * distance covered in each frame. Once armed, the beam stays put on the screen and no longer
 * slides, so it is the movie's "end" event, handled in BikeTrapNode, that retires it.
 */
#include "game/battle/stages/traps/BikeTrapLaserNode.h"

#include "game/battle/stages/field/FieldGeometry.h"
#include "game/ui/animation/movies.h"

namespace korvan {

namespace {
constexpr float COLUMN_WIDTH = 50;
constexpr float WARM_UP_SECONDS = 1.f / 6;
constexpr float HALF_HEIGHT = 52;
}

void BikeTrapLaserNode::place(engine::Point cell, int columns)
{
    BikeTrapNode::place(cell, columns);
    state = State::IDLE;
    length = static_cast<float>(columns) * COLUMN_WIDTH;
}

void BikeTrapLaserNode::activateTrap(const TrapApproach& approach)
{
    // The warm-up starts early by the distance travelled in it: at a speed of 600, 100 points
    // before the cell reaches the bike.
    countdown = life.base.x - road::BIKE_X - approach.speed * WARM_UP_SECONDS;
    instance = approach.instance;
    state = State::ARMED;
    BikeTrapNode::activateTrap(approach);
    // Has to follow the base call, which puts the node at its cell.
    setPositionX(field::leftEdge());
}

void BikeTrapLaserNode::move(const TrapFrame& frame)
{
    countdown -= frame.dt * frame.speed;
    if (state == State::ARMED && countdown <= 0) {
        state = State::STARTING;
        // Adding to the countdown, here and below, carries over what the frame overshot. The
        // checks follow the order of the states, so a long frame can pass through several of them.
        countdown += frame.speed * WARM_UP_SECONDS;
        playLabel(this, MOVIE, "start");
    }
    if (state == State::STARTING && countdown <= 0) {
        state = State::FIRING;
        countdown += length;
    }
    if (state == State::FIRING && (countdown <= 0 || frame.instance != instance)) {
        state = State::ENDING;
        playLabel(this, MOVIE, "end");
    }
}

void BikeTrapLaserNode::slide(float dx)
{
    if (state == State::IDLE)
        BikeTrapNode::slide(dx);
}

void BikeTrapLaserNode::meet(TrapContact& contact)
{
    // The beam spans the screen, so only the height counts.
    const bool isInTheBeam = std::abs(contact.bike.y - getPositionY()) < HALF_HEIGHT + BIKE_RADIUS;
    if (state == State::FIRING && contact.instance == instance && isInTheBeam)
        contact.merge(BikeTrapLayer::Collision::LASER, getKind().type);
}

}
