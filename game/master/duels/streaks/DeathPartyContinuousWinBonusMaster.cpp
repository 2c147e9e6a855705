/*
 * Picks the bonus step that a winning streak has earned from a table sorted by streak length.
 */
#include "game/master/duels/streaks/DeathPartyContinuousWinBonusMaster.h"

namespace korvan {

std::shared_ptr<DeathPartyContinuousWinBonusDetail> DeathPartyContinuousWinBonusMaster::getByContinuousWinCount(
    const std::string& id, int wins)
{
    const auto table = get(id);
    if (!table)
        return nullptr;

    std::shared_ptr<DeathPartyContinuousWinBonusDetail> passed;
    for (const auto& step : table->getBonusList()) {
        // With steps at 3, 5 and 10, 7 wins stop at 10 and return the step for 5.
        if (step->getContinuousWinCount() >= wins)
            return step->getContinuousWinCount() == wins ? step : passed;
        passed = step;
    }
    return passed;
}

}
