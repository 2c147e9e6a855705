/*
 * Turns a level and the experience within it into the bar's percent, its running time and the text
 * of what remains.
 */
#include "game/screens/growth/enhancing/GrowthTrack.h"

#include "engine/text/Label.h"
#include "game/base/StringResource.h"
#include "game/screens/growth/enhancing/percentOf.h"
#include "game/ui/widgets/ProgressBarNode.h"

#include <algorithm>
#include <cmath>

namespace korvan {

namespace {
constexpr float FRAMES_PER_SECOND = 60;
constexpr float LONGEST_RUN = 1;
constexpr double BAR_ROUNDING = 0.1; // what a bar's percent may be off, in experience
}

float GrowthTrack::getPercent() const
{
    return percentOf(at.experience, nextExperience(at.level), isAtCap());
}

float GrowthTrack::getPercentToReach() const
{
    // With levels still to gain the bar fills up; only on the goal's level does it stop partway.
    return isOnLastLevel() ? percentOf(goal.experience, nextExperience(at.level), isAtCap()) : 100;
}

float GrowthTrack::getSecondsToRun() const
{
    const int distance = isOnLastLevel() ? goal.experience : nextExperience(at.level);
    if (distance == 0)
        return 0;
    // 600 experience at a pace of 20 a frame takes 600 / 20 / 60 = 0.5 seconds. A pace of 0 takes
    // the longest run instead of dividing by zero.
    return pace > 0 ? std::min(LONGEST_RUN, static_cast<float>(distance) / pace / FRAMES_PER_SECOND) : LONGEST_RUN;
}

void GrowthTrack::jumpToGoal()
{
    at = goal;
    bar->setValue(getPercent());
}

void GrowthTrack::writeRemaining(const char* textKey) const
{
    // Read from the moving bar, not from `at`: of 200 experience at 75 percent, 50 are left.
    // Taking off 0.1 before rounding up keeps 50.01 from showing as 51.
    const double left = nextExperience(at.level) * (1 - bar->getCurrentValue() / 100.0);
    remaining->setVisible(!isAtCap());
    remaining->setString(tableText(textKey, std::max(static_cast<int>(std::ceil(left - BAR_ROUNDING)), 0)));
}

}
