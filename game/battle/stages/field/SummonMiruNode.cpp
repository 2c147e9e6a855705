/*
 * Moves a character around the bike by a set of states. The play methods choose a state through
 * enter(), which restarts its clock and picks the movie label. updateMiru() then moves the node in
 * each step: up and to the left in FLYING_UP, along a curve to the seat in RETURNING, and
 * otherwise towards a waiting position. It returns true only in the step in which the return ends
 * and the node hides.
 */
#include "game/battle/stages/field/SummonMiruNode.h"

#include "engine/actions/Actions.h"
#include "game/assets/assetPath.h"
#include "game/base/BezierCurve.h"
#include "game/master/quests/QuestMaster.h"
#include "game/ui/animation/movies.h"

namespace korvan {

using namespace engine;

namespace {

constexpr std::string_view MOVIE = "girl";
constexpr Point SEAT{ -40, 30 }; // from the bike
constexpr Color POISON{ 158, 30, 158 };
constexpr float SUMMON_SECONDS = 1;

constexpr Point FLY_UP_SPEED{ -500, 500 };
constexpr float FLY_UP_DECELERATION = 1000;
constexpr float FLY_UP_FASTEST_FALL = -200;
constexpr Point FLY_UP_LIMIT{ 50, 1000 };

constexpr float HOVER_X = 60;
constexpr float HOVER_BAND = 200; // above the seat
constexpr Point HOVER_SPEED{ 50, 100 };
constexpr float HOVER_ACCELERATION = 400;
constexpr float HOVER_DAMPING = 600;

constexpr float RETURN_SPEED = 200;
constexpr Point RETURN_APPROACH{ -20, 40 };

float approach(float value, float target, float step)
{
    // It never passes the target: from 50 to 60 in steps of 4 it gives 54, 58 and 60. The step
    // must not be negative, or the bounds of the clamp would cross.
    return value + std::clamp(target - value, -step, step);
}

}

Resources::QAV SummonMiruNode::getCharacterQav(const QuestMaster& quest)
{
    using enum Resources::QAV;
    const std::string key = quest.getFbsQuest().character_type();
    return key == "whiskerton" ? GirlFlyingNeko
        : key == "red_miru"    ? GirlFlying02
        : key == "lirel"       ? GirlFlyingLirel
                               : GirlFlying01;
}

bool SummonMiruNode::init(const AssetToken& token, const QuestMaster& quest)
{
    setVisible(false);
    return initWithQAVFile(assetPath(token, getCharacterQav(quest)), true);
}

void SummonMiruNode::playGoUp(Point bike)
{
    if (state == State::HIDDEN)
        setPosition(bike + SEAT);
    else if (state == State::FLYING_UP || state == State::SUMMONING || getPositionX() <= FLY_UP_LIMIT.x)
        return;
    enter(State::FLYING_UP);
    verticalSpeed = FLY_UP_SPEED.y;
}

void SummonMiruNode::playSummon()
{
    if (state != State::HIDDEN)
        enter(State::SUMMONING);
}

void SummonMiruNode::playGoDown()
{
    if (state == State::HIDDEN)
        return;
    // The way back starts here, so a second call during the return begins a new curve from the
    // present place.
    flightStart = getPosition();
    enter(State::RETURNING);
}

void SummonMiruNode::showPoisonEffect()
{
    using namespace actions;
    tintAction.start(this, sequence({ tintTo(0.03f, POISON), delay(0.1f), tintTo(1.5f, Color::WHITE), delay(1.5f) }));
}

void SummonMiruNode::enter(State next)
{
    state = next;
    elapsed = 0;
    setVisible(state != State::HIDDEN);
    if (state == State::IDLE || state == State::SUMMONING)
        playLabel(this, MOVIE, state == State::IDLE ? "idle" : "summon");
    else
        stopAtLabel(this, MOVIE, state == State::HIDDEN ? "hidden" : "fly");
}

bool SummonMiruNode::updateMiru(float dt, Point bike)
{
    // Stepped before the check for HIDDEN, so that a tint fades even while the node can't be seen.
    tintAction.step(dt);
    if (state == State::HIDDEN)
        return false;

    update(dt);
    elapsed += dt;
    if (state == State::RETURNING)
        return flyBack(bike + SEAT);
    if (state == State::FLYING_UP)
        return flyUp(dt), false;

    const State waiting = getPositionY() == 0 ? State::IDLE : State::HOVERING;
    moveToWaitingPosition(dt, (bike + SEAT).y);
    if (state != State::SUMMONING && state != waiting) {
        enter(waiting);
    } else if (state == State::SUMMONING && elapsed > SUMMON_SECONDS) {
        verticalSpeed = 0;
        enter(State::IDLE);
    }
    return false;
}

void SummonMiruNode::flyUp(float dt)
{
    // The climb of 500 is down to 0 after 0.5 seconds and turns into a steady fall of 200 after
    // 0.7.
    verticalSpeed = std::max(verticalSpeed - FLY_UP_DECELERATION * dt, FLY_UP_FASTEST_FALL);
    const Point place = getPosition() + Point(FLY_UP_SPEED.x, verticalSpeed) * dt;
    setPosition({ std::max(place.x, FLY_UP_LIMIT.x), place.y });
    if (place.y > FLY_UP_LIMIT.y || place.x < FLY_UP_LIMIT.x)
        verticalSpeed = 0;
    // Tested on the place before the clamp, since the position set above is never below the limit.
    if (place.x < FLY_UP_LIMIT.x)
        enter(State::IDLE);
}

void SummonMiruNode::moveToWaitingPosition(float dt, float targetY)
{
    const auto [x, y] = getPosition();
    // Outside the band the speed is turned back towards it. Inside, it dies out: the highest speed
    // of 100 is gone after 100 / 600, about 0.17 seconds.
    if (y > targetY + HOVER_BAND || y < targetY)
        verticalSpeed += (y < targetY ? HOVER_ACCELERATION : -HOVER_ACCELERATION) * dt;
    else
        verticalSpeed = approach(verticalSpeed, 0, HOVER_DAMPING * dt);
    verticalSpeed = std::clamp(verticalSpeed, -HOVER_SPEED.y, HOVER_SPEED.y);
    setPosition({ approach(x, HOVER_X, HOVER_SPEED.x * dt), y + verticalSpeed * dt });
}

bool SummonMiruNode::flyBack(Point seat)
{
    // The seat moves with the bike, so duration and curve are worked out anew in each step. A way
    // of 300 points takes 1.5 seconds.
    const float duration = flightStart.distanceTo(seat) / RETURN_SPEED;
    // A flight that starts right on the seat has a duration of 0, which must not reach the
    // division below.
    if (elapsed > duration || duration == 0) {
        enter(State::HIDDEN);
        return true;
    }

    const Point way = seat - flightStart;
    const Point curve[] = { flightStart, flightStart + Point(way.x / 4, way.y / 2), seat + RETURN_APPROACH, seat };
    setPosition(BezierCurve<Point, 4>(curve).getPoint(elapsed / duration));
    return false;
}

}
