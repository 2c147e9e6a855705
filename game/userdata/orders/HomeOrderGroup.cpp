/*
 * Holds the player's state for one mission group and decides by its master's schedule whether it
 * is open now. A group whose master isn't found is never on schedule and can't be saved. The list
 * of groups under way is made anew from UserData at each call.
 */
#include "game/userdata/orders/HomeOrderGroup.h"

#include "game/base/LazyJSON.h"
#include "game/base/sortedByNumber.h"
#include "game/userdata/UserData.h"
#include "game/userdata/clock/Schedule.h"
#include "game/userdata/clock/Time.h"

#include <algorithm>

namespace korvan {

// Any stored state other than FINISHED is read as OPEN.
HomeOrderGroup::HomeOrderGroup(json_t* row)
    : master(HomeOrderGroupMaster::get(LazyJSON::getStringByPath(row, "home_order_group_master_id")))
    , state(LazyJSON::getIntegerByPath(row, "state") == FINISHED ? FINISHED : OPEN)
{
}

std::shared_ptr<HomeOrderGroup> HomeOrderGroup::get(const std::string& groupId)
{
    return UserData::getInstance()->getHomeOrderGroup(groupId);
}

bool HomeOrderGroup::isOnSchedule() const
{
    return master && Schedule::canPlay(master->getScheduleMasterIds());
}

bool HomeOrderGroup::isInSameWindowAs(long time) const
{
    // Must come first: it also rules out a null master, which the next lines use unchecked.
    if (!isOnSchedule())
        return false;
    const Schedule::Ids ids = master->getScheduleMasterIds();
    // A group without schedule ids has no windows to tell apart, so any time counts as the same
    // one. Otherwise the given time and the present must fall in one period.
    return ids.empty() || Schedule::isInSamePeriod(time, Time::now(), ids);
}

std::vector<std::shared_ptr<HomeOrderGroupMaster>> HomeOrderGroup::getMastersUnderWay()
{
    std::vector<std::shared_ptr<HomeOrderGroupMaster>> masters;
    for (const auto& group : UserData::getInstance()->getHomeOrderGroupList()) {
        if (group->isUnderWay())
            masters.push_back(group->master);
    }
    // Ordered by id as a number, not as text, which would put "10" before "9".
    return sortedByNumber(std::move(masters), &HomeOrderGroupMaster::getId);
}

JsonPtr HomeOrderGroup::toJson() const
{
    return json::object({ { "home_order_group_master_id", master ? master->getId() : "" }, { "state", int(state) } });
}

bool HomeOrderGroup::save(const std::string& rowId) const
{
    // The caller picks the row id; false comes back at once if the master is unknown.
    return master && UserData::getInstance()->saveRecord(UserData::TYPE_HOME_ORDER_GROUP, rowId, toJson());
}

}
