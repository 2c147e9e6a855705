/*
 * Answers questions about a grade table: whether a grade is the last one reachable now, and which
 * medals complete it.
 */
#include "game/master/duels/grades/DeathPartyGradeMaster.h"

#include "game/userdata/clock/Schedule.h"

namespace korvan {

namespace {

rows::DeathPartyGradeCondition findCondition(const std::string& id, int grade)
{
    for (const auto detail : rows::DeathPartyGrade::find(id).grades()) {
        if (detail.grade() == grade)
            return detail.condition();
    }
    return {};
}

}

// Looks up by position, while findCondition matches the stored number, so the grades must run 0,
// 1, 2 without gaps. For grade 2 it checks index 3.
bool DeathPartyGradeMaster::isMaxGrade(int grade) const
{
    const auto next = row.grades()[static_cast<size_t>(grade) + 1];
    return !next || !Schedule::isOpenOrUnset(next.schedule_id());
}

int DeathPartyGradeMaster::getSilverMedalCondition(const std::string& id, int grade)
{
    return findCondition(id, grade).silver_medal();
}

int DeathPartyGradeMaster::getGoldMedalCondition(const std::string& id, int grade)
{
    return findCondition(id, grade).gold_medal();
}

}
