/*
 * Gathers the state of the running point campaign into one new object, or gives null when there is
 * no campaign or no session. Rewards are reduced to their points, in the order in which the
 * manager lists them.
 */
#include "game/screens/events/EventPointStanding.h"

#include "game/master/events/points/EventPointRewardMaster.h"
#include "game/userdata/clock/Schedule.h"
#include "game/userdata/events/EventPointManager.h"

namespace korvan {

std::shared_ptr<EventPointStanding> EventPointStanding::find()
{
    auto* manager = EventPointManager::getInstance();
    // Has to come before the campaign and the session are read, so that both reflect the schedule
    // as just checked.
    manager->checkEventPointSchedule();
    const auto campaign = manager->getEventPointData()->getCurrentEventPointMaster();
    if (!campaign || !manager->getIsEventPointSession())
        return nullptr;

    auto standing = std::make_shared<EventPointStanding>();
    standing->name = campaign->getName();
    standing->homeImagePath = campaign->getHomeImagePath();
    standing->closeAt = Schedule(campaign->getScheduleID()).getCloseAt();
    standing->totalPoint = manager->getEventPointData()->getCurrentTotalPoint();
    for (const auto& reward : manager->getEventPointRewardList())
        standing->rewardPoints.push_back(reward->getPoint());
    standing->isAccomplished = manager->getIsAccomplished();
    return standing;
}

}
