/*
 * Formats the remaining time kept by BikeState into two labels and fades a warning node in and out
 * when less than a minute is left. Without a limit, the constructor and the update both return
 * early and touch no node.
 */
#include "game/battle/hud/displays/TimeLimitDisplay.h"

#include "engine/text/Label.h"
#include "game/base/saturatingInt.h"
#include "game/battle/rules/BikeState.h"

namespace korvan {

using namespace engine;
using namespace centre;

namespace {

constexpr float HUNDREDTHS_SCALE = 0.75f;
constexpr float OPACITY_PER_SECOND = 1000;

}

TimeLimitDisplay::TimeLimitDisplay(CentrePanel& panel)
    : hasLimit(BikeState::getInstance()->getTimeLimit() > 0)
    , clock(panel.root->child<Label>(TIME_LIMIT))
    , hundredths(panel.root->child<Label>(TIME_LIMIT_HUNDREDTHS))
    , warning(panel.root->child(TIME_LIMIT_WARNING))
{
    if (!hasLimit)
        return;
    // The remaining time must be brought up to date before the first texts are built from it
    // below.
    BikeState::getInstance()->updateRemainingTime();
    panel.root->setChildrenVisible({ TIME_LIMIT, TIME_LIMIT_HUNDREDTHS, TIME_LIMIT_PLATE }, true);
    hundredths->setScale(HUNDREDTHS_SCALE);
    updateTimeLimit(0);
}

void TimeLimitDisplay::updateTimeLimit(float seconds)
{
    if (!hasLimit)
        return;
    const BikeState& state = *BikeState::getInstance();
    clock->setString(fmt::format("{:02}:{:02}.", state.getTotalRemainMinutes(), state.getTotalRemainSeconds()));
    hundredths->setString(fmt::format("{:02}", state.getTotalRemainCentiSeconds()));

    warning->setVisible(state.getTotalRemainMinutes() <= 0);
    if (warning->isVisible()) {
        // One pulse lasts 510 / 1000 = 0.51 seconds. Opacity climbs to 255 at 0.255 seconds and
        // falls again: 0.1 gives 100, 0.4 gives 110. The remainder keeps warningTime within one
        // pulse.
        warningTime = std::fmod(warningTime + seconds, 2 * 255 / OPACITY_PER_SECOND);
        warning->setOpacity(saturatingInt(255 - std::abs(255 - warningTime * OPACITY_PER_SECOND)));
    }
}

}
