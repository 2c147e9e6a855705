/*
 * Looks up the silver and gold medals that a grade of a duel event asks for; an unknown event or
 * an empty table gives a default DuelGrade.
 */
#include "game/screens/duel/widgets/duelGrade.h"

#include "game/master/duels/DeathPartyMaster.h"

#include <algorithm>

namespace korvan {

DuelGrade findDuelGrade(const std::string& eventId, int grade)
{
    const auto event = getNamed<DeathPartyMaster>(eventId);
    const auto table = event ? event->getDeathPartyGradeMaster() : nullptr;
    const auto grades = table ? table->getGrades() : decltype(table->getGrades())();
    if (grades.empty())
        return {};
    // The clamp needs an upper bound of at least 0, hence the check for an empty list before it;
    // of five grades, 7 becomes 4 and -1 becomes 0.
    const int nearest = std::clamp<int>(grade, 0, static_cast<int>(grades.size()) - 1);
    const auto condition = grades[nearest]->getCondition();
    return { { condition->getSilverMedal(), condition->getGoldMedal() }, table->isMaxGrade(nearest) };
}

}
