/*
 * Lets the reaper chase a point behind the bike that draws nearer as the death timer runs down.
 * updateGrimReaper finds the timer, sets visibility and loads the animation, and chase does the
 * moving.
 */
#include "game/battle/stages/field/GrimReaperNode.h"

#include "game/battle/rules/BikeState.h"
#include "game/battle/rules/buffs/BikeBuff.h"
#include "game/ui/animation/movies.h"

namespace korvan {

using namespace engine;

namespace {

constexpr float SHOWN_SECONDS = 15;
constexpr float POINTS_BEHIND_PER_SECOND = 22.5f;
constexpr float NEAR_ENOUGH = 10;
constexpr float BRAKING_DISTANCE = 80;
constexpr float ACCELERATION = 70;
constexpr float TOP_SPEED = 150;

// Of the last death timer.
std::optional<float> findSecondsLeft()
{
    std::optional<float> seconds;
    for (const auto& buff : BikeState::getInstance()->getBuffs()) {
        if (buff->getEnemySkillType() == EnemySkillType::DEATH_TIMER)
            seconds = buff->getExpiration();
    }
    return seconds;
}

}

GrimReaperNode::GrimReaperNode(AssetToken token)
    : token(std::move(token))
{
    setVisible(false);
}

void GrimReaperNode::updateGrimReaper(float dt, Point bikePoint)
{
    const std::optional<float> secondsLeft = findSecondsLeft();
    // He stays for one second after the timer has run out, but no longer chases.
    setVisible(secondsLeft && *secondsLeft > -1 && *secondsLeft <= SHOWN_SECONDS);
    if (!secondsLeft)
        return;

    // An empty optional means the file hasn't been tried yet, a null Ref inside it that it was
    // missing. So it is tried only once, as soon as there is a death timer, even before he is
    // shown.
    if (!animation) {
        animation = createEffect(token, Resources::QAV::Reaper);
        if (*animation)
            addChild(*animation);
    }
    if (*animation)
        (*animation)->update(dt);
    // With 10 seconds left the target is 225 points behind the bike, at 0 the bike itself.
    if (*secondsLeft >= 0)
        chase(bikePoint - Point(POINTS_BEHIND_PER_SECOND * *secondsLeft, 0), dt);
}

void GrimReaperNode::chase(Point target, float dt)
{
    const Point way = target - getPosition();
    const float distance = way.length();
    // Stopping short of the target also keeps the division by distance below from meeting zero.
    if (distance <= NEAR_ENOUGH)
        return;

    // The step carries over from frame to frame, so he turns gradually instead of at once.
    step += way / distance * ACCELERATION * dt;
    // The limit shrinks within the last 80 points. At 60 frames a second it is 2.5 points a frame
    // from afar, and 1.25 at a distance of 40.
    const float longest = TOP_SPEED * dt * std::min(distance / BRAKING_DISTANCE, 1.f);
    if (step.length() > longest)
        step = step * (longest / step.length());
    setPosition(getPosition() + step);
}

}
