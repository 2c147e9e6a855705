/*
 * Fills one set of bonuses in two independent steps, first the duel streak and then the monthly
 * ticket. A step that doesn't apply leaves its defaults, 0 percent or a factor of 1, so the result
 * can be used without further checks.
 */
#include "game/battle/rules/findRunBonuses.h"

#include "game/battle/rules/BikeQuest.h"
#include "game/master/duels/DeathPartyMaster.h"
#include "game/master/shops/MonthlyTicketMaster.h"
#include "game/master/story/ScenarioMaster.h"
#include "game/userdata/clock/Time.h"
#include "game/userdata/duels/DeathPartyCurrent.h"
#include "game/userdata/duels/DeathPartyStatus.h"
#include "game/userdata/shop/MonthlyTicket.h"

#include <algorithm>

namespace korvan {

namespace {

void addStreak(RunBonuses& bonuses, const BikeQuest& quest)
{
    const auto status = UserData::getInstance()->getDeathPartyStatus();
    // A single win isn't a streak yet, which agrees with hasStreak.
    if (quest.getScenarioId() != ScenarioMaster::DEATH_PARTY_SCENARIO_ID || !status
        || status->getContinuousWinCount() < 2)
        return;

    // The wins are set before the tables are searched, so a streak without a matching bonus row
    // still counts as one, with 0 percent.
    bonuses.wins = status->getContinuousWinCount();
    const auto duel = UserData::getInstance()->getDeathPartyCurrent();
    const auto event = duel ? getNamed<DeathPartyMaster>(duel->getDeathPartyMasterId()) : nullptr;
    if (!event)
        return;
    const auto step = DeathPartyContinuousWinBonusMaster::getByContinuousWinCount(
        event->getContinuousWinBonusMasterId(), bonuses.wins);
    if (!step)
        return;
    bonuses.sc1Percent = step->getSc1Ratio();
    bonuses.userExperiencePercent = step->getUserExperienceRatio();
    bonuses.unitExperiencePercent = step->getUnitExperienceRatio();
}

void addTicket(RunBonuses& bonuses, const BikeQuest& quest)
{
    const auto held = UserData::getInstance()->getLatestMonthlyTicket(Time::now());
    const auto ticket = held ? getNamed<MonthlyTicketMaster>(held->getAmenityLabel()) : nullptr;
    // The ticket helps only in the chapters that it lists.
    if (!ticket || std::ranges::count(ticket->getExpChapterMasterIds(), quest.getChapterId()) == 0)
        return;
    // An empty message switches this bonus off, whatever the weight. A weight of 0.5 is raised to
    // 1, so a ticket can't reduce the gains.
    if (!ticket->getUserExpMessage().empty())
        bonuses.userExperienceWeight = std::max(ticket->getUserExpWeight(), 1.0f);
    if (!ticket->getUnitExpMessage().empty())
        bonuses.unitExperienceWeight = std::max(ticket->getUnitExpWeight(), 1.0f);
}

}

RunBonuses findRunBonuses(const BikeQuest& quest, bool isTraining)
{
    RunBonuses bonuses;
    if (isTraining)
        return bonuses;
    addStreak(bonuses, quest);
    addTicket(bonuses, quest);
    return bonuses;
}

}
