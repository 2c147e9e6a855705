/*
 * Finds what a lap of an incubator costs, and whether an event's incubator is ready for the
 * player. A lap has its own price only while that schedule is open and the table has a row for it;
 * otherwise the incubator's common price holds. The units in a lap are a snapshot of the player's
 * stacks, while the points are read at each question.
 */
#include "game/screens/raid/incubator/IncubatorLap.h"

#include "game/master/owned/RaidIncubator.h"
#include "game/master/raids/RaidEventMaster.h"
#include "game/master/raids/goods/RaidIncubatorMaster.h"
#include "game/master/raids/goods/RaidIncubatorMaterialMaster.h"
#include "game/screens/raid/goods/raidPoints.h"
#include "game/userdata/clock/Schedule.h"
#include "game/userdata/raids/RaidCounters.h"

namespace korvan {

bool IncubatorLap::haveOwnPrices()
{
    return Schedule::canPlay("99042");
}

// A lap that the table forgets costs what all did.
IncubatorLap IncubatorLap::of(const RaidIncubatorMaster& incubator, int number, bool hasOwnPrice)
{
    const auto price =
        hasOwnPrice ? RaidIncubatorMaterialMaster::getByIncubatorIdAndLap(incubator.getId(), number) : nullptr;
    if (price)
        return { price->getRequiredRaidPoint(), RequiredUnits(price->getRequiredUnitList()),
            price->getCampaignImagePath() };
    return { incubator.getRequiredRaidPoint(), RequiredUnits(incubator.getRequiredUnitList()) };
}

bool IncubatorLap::isPayable() const
{
    return hasRaidPoints(points) && units.isMet();
}

int getIncubatorProgress(const std::string& incubatorId)
{
    const auto started = RaidIncubator::get(incubatorId);
    return started ? started->getProgress() : 0;
}

int getIncubatorEarnCount(const std::string& incubatorId)
{
    const auto earned = RaidIncubatorEarnCount::get(incubatorId);
    return earned ? earned->getCount() : 0;
}

bool isIncubatorReady(const RaidEventMaster& event)
{
    const auto incubator = RaidIncubatorMaster::get(event.getIncubatorMasterId());
    // Something already earned rules it out. With nothing earned, 30 of 30 points of progress are
    // enough; at 10 of 30 the first lap has to be payable.
    return incubator && IncubatorLap::haveOwnPrices() && getIncubatorEarnCount(incubator->getId()) == 0
        && (getIncubatorProgress(incubator->getId()) >= incubator->getMaxIncubatorPoint()
            || IncubatorLap::of(*incubator, 1, true).isPayable());
}

}
