/*
 * Drains the party while the bike is within the radius, and lights up meanwhile. Once the trap is
 * activated, move measures the distance to the bike, glow fades the picture, and drain adds up
 * damage in proportion to depth and time. The running total, its cap and the last distance last
 * for one placement, and place resets them for the next.
 */
#include "game/battle/stages/traps/BikeGravitationalFieldTrapNode.h"

#include "game/battle/rules/BikeState.h"
#include "game/battle/stages/field/FieldGeometry.h"
#include "game/ui/animation/movies.h"

namespace korvan {

namespace {
constexpr float DIM = 127;
constexpr float BRIGHT = 255;
constexpr float FADE_SECONDS = 0.07f;
constexpr float SHARE_OF_HP = 0.5f;
}

void BikeGravitationalFieldTrapNode::place(engine::Point cell, int parameter)
{
    BikeTrapNode::place(cell, parameter);
    maximumDamage.reset();
    // Empty equals neither true nor false, so the first glow after this sets the label in either
    // case.
    showsHit.reset();
    totalDamage = 0;
    lastDistance = RADIUS;
    brightness = DIM;
    setOpacity(static_cast<int>(brightness));
}

// It is heard for longer than it is seen.
void BikeGravitationalFieldTrapNode::slide(float dx)
{
    slideOut(dx, SOUND_RANGE);
    if (getPositionX() + TAIL < field::leftEdge())
        setVisible(false);
}

void BikeGravitationalFieldTrapNode::move(const TrapFrame& frame)
{
    if (!frame.vulnerable)
        return;

    const float distance = getPosition().distanceTo(frame.bike);
    glow(distance <= RADIUS, frame.dt);
    if (distance <= RADIUS)
        drain(distance, frame);
}

void BikeGravitationalFieldTrapNode::glow(bool isInside, float dt)
{
    // At 60 frames a second a step is about 30, so the whole fade takes five frames.
    const float step = (BRIGHT - DIM) / FADE_SECONDS * dt;
    brightness = std::clamp(brightness + (isInside ? step : -step), DIM, BRIGHT);
    setOpacity(static_cast<int>(brightness));
    if (std::exchange(showsHit, isInside) != isInside)
        stopAtLabel(this, MOVIE, isInside ? "hit" : "normal");
}

void BikeGravitationalFieldTrapNode::drain(float distance, const TrapFrame& frame)
{
    const BikeState& state = *BikeState::getInstance();
    // Taken from the HP at the first drain and then kept, so that falling HP doesn't lower the
    // cap. With 1001 HP and a rate of 1 it is 500.
    if (!maximumDamage)
        maximumDamage = std::floor(std::trunc(state.getHp()) * SHARE_OF_HP * state.getTrapDamageCutRate());
    // The mean of the last two distances stands for the whole frame: from 120 to 80 the depth is
    // 100. The exchange comes before the return below, so the last distance stays current even
    // while the course stands still.
    const float depth = RADIUS - (distance + std::exchange(lastDistance, distance)) / 2;
    if (frame.courseSpeed == 0)
        return;

    // The depth, summed over the time of a ride straight through.
    const float fastest = frame.courseSpeed;
    const float slowest = SLOWEST * fastest;
    const float seconds = 2 * RADIUS / (fastest + slowest);
    // Each half of the ride changes speed evenly between fastest and slowest, and takes `seconds`.
    // At a course speed of 1000 that is 0.364 seconds, and the sum comes to about 92.6. Dividing
    // by it makes such a ride add up to the maximum.
    const float whole =
        seconds * seconds * (fastest + seconds * (slowest * slowest - fastest * fastest) / (6 * RADIUS));

    const float before = std::floor(totalDamage);
    totalDamage = std::min(*maximumDamage, totalDamage + *maximumDamage / whole * depth * frame.dt);
    // Only whole points are handed on, and the fraction stays in the total: going from 10.4 to
    // 11.9 reports 1, and on to 12.1 reports 1 more.
    if (const float damage = std::floor(totalDamage) - before; damage > 0 && frame.onFieldDamage)
        frame.onFieldDamage(static_cast<int>(damage));
}

}
