/*
 * Counts experience up to a goal, level by level. advance stops at the end of a level and then
 * yields 0 until the caller has called startNextLevel.
 */
#include "game/screens/results/shared/ExperienceCount.h"

#include <algorithm>
#include <utility>

namespace korvan {

ExperienceCount::ExperienceCount(Place from, Place goal, Curve curve)
    : goal(goal)
    , curve(std::move(curve))
    , level(from.level)
    , experience(from.experience)
    , needed(this->curve(from.level))
{
    // From 30 in level 2 to 10 in level 4, with 100 and 150 needed between, it is 10 - 30 + 100 +
    // 150 = 230.
    distance = goal.experience - from.experience;
    for (int passed = from.level; passed < goal.level; ++passed)
        distance += this->curve(passed);
    distance = std::max(distance, 0);
}

double ExperienceCount::advance(double amount)
{
    if (isFinished())
        return 0;
    const double end = level == goal.level ? goal.experience : needed;
    const double taken = std::clamp(amount, 0.0, std::max(end - experience, 0.0));
    experience += taken;
    return taken;
}

double ExperienceCount::advanceByTime(float seconds)
{
    // A full level takes one second, however much it needs. Where nothing is needed, the whole
    // distance is offered and advance cuts it down.
    return advance(needed > 0 ? double(needed) * seconds : distance);
}

void ExperienceCount::startNextLevel()
{
    ++level;
    experience = 0;
    needed = curve(level);
}

bool ExperienceCount::isFinished() const
{
    return level > goal.level || (level == goal.level && experience >= goal.experience);
}

int ExperienceCount::getRemaining() const
{
    return std::max(needed - getExperience(), 0);
}

float ExperienceCount::getPercent() const
{
    return needed > 0 ? std::min(static_cast<float>(experience * 100 / needed), 100.0f) : 100;
}

}
