/*
 * Builds mission entries in two ways: from a stored row, or for a whole group by counting its
 * missions. Both kinds share the getters, which use isCompleteOrder to choose between the
 * mission's master and the group's. The entry for a group depends on the missions and the group
 * already in UserData, and is a snapshot: it doesn't follow them afterwards. Only an entry with an
 * order master can be saved.
 */
#include "game/userdata/orders/HomeOrder.h"

#include "game/base/LazyJSON.h"
#include "game/base/StringResource.h"
#include "game/userdata/UserData.h"
#include "game/userdata/orders/HomeOrderGroup.h"

namespace korvan {

// The reward reads orderMaster, so orderMaster must stay declared before it in the class.
HomeOrder::HomeOrder(json_t* row)
    : groupMaster(HomeOrderGroupMaster::get(LazyJSON::getStringByPath(row, "home_order_group_master_id")))
    , orderMaster(HomeOrderMaster::get(LazyJSON::getStringByPath(row, "home_order_master_id")))
    , count(LazyJSON::getIntegerByPath(row, "count"))
    , reward(HomeOrderReward::create(orderMaster ? orderMaster->getCommonRewardMasterId() : ""))
{
    // Only the two later states are taken from the row; 0 or an unknown 5 leaves the default
    // IN_PROGRESS.
    if (int stored = LazyJSON::getIntegerByPath(row, "state"); stored == ACHIEVED || stored == RECEIVED)
        state = static_cast<State>(stored);
}

// The master must not be null: the constructor reads its mission list at once. isCompleteOrder is
// set before the body runs because getClearCount depends on it there.
HomeOrder::HomeOrder(std::shared_ptr<HomeOrderGroupMaster> master)
    : groupMaster(std::move(master))
    , isCompleteOrder(true)
{
    // Only received missions count. Of three missions, two received and one merely achieved give a
    // count of 2, so the group isn't achieved yet. Missions that the player hasn't got are
    // skipped.
    for (const std::string& orderId : groupMaster->getHomeOrderMasterIds()) {
        if (auto mission = get(getGroupId(), orderId); mission && mission->state == RECEIVED)
            ++count;
    }

    // Without the player's own group row the entry stays IN_PROGRESS with no reward, though its
    // count is kept.
    auto group = HomeOrderGroup::get(getGroupId());
    if (!group)
        return;
    // This must be tested before the count. Once the group is finished its count can still be
    // full, and the entry would otherwise show as ACHIEVED, with its reward still to be claimed.
    if (group->getState() == HomeOrderGroup::FINISHED)
        state = RECEIVED;
    else if (count >= getClearCount())
        state = ACHIEVED;
    reward = HomeOrderReward::create(groupMaster->getCompleteCommonRewardMasterId());
}

std::shared_ptr<HomeOrder> HomeOrder::createCompleteGroupOrder(std::shared_ptr<HomeOrderGroupMaster> group)
{
    return std::make_shared<HomeOrder>(std::move(group));
}

std::shared_ptr<HomeOrder> HomeOrder::get(const std::string& groupId, const std::string& orderId)
{
    return UserData::getInstance()->getHomeOrder(groupId, orderId);
}

std::string HomeOrder::generateKey(const std::string& groupId, const std::string& orderId)
{
    // Group first, then order: "12" and "3" give "12_3". Saved rows are stored under this key.
    return groupId + "_" + orderId;
}

std::string HomeOrder::categoryToString(HomeOrderGroupCategory category)
{
    switch (category) {
    case HomeOrderGroupCategory::NORMAL: return tableText("order_category_normal");
    case HomeOrderGroupCategory::DAILY: return tableText("order_category_daily");
    case HomeOrderGroupCategory::LIMITED: return tableText("order_category_limited");
    default: return "";
    }
}

int HomeOrder::getClearCount() const
{
    // A group is cleared by receiving all its missions, so the target is the length of its list.
    // An unknown mission gives 0.
    if (isCompleteOrder)
        return static_cast<int>(groupMaster->getHomeOrderMasterIds().size());
    return orderMaster ? orderMaster->getClearCount() : 0;
}

// Takes one getter for each kind of entry and calls the one that fits. The group's master isn't
// checked, as the constructor that sets isCompleteOrder has already used it; a mission with an
// unknown master gives "".
std::string HomeOrder::read(
    std::string (HomeOrderMaster::*ofMission)() const, std::string (HomeOrderGroupMaster::*ofGroup)() const) const
{
    if (isCompleteOrder)
        return (*groupMaster.*ofGroup)();
    return orderMaster ? (*orderMaster.*ofMission)() : "";
}

std::string HomeOrder::getTitle() const
{
    return read(&HomeOrderMaster::getTitle, &HomeOrderGroupMaster::getCompleteTitle);
}

std::string HomeOrder::getDescription() const
{
    return read(&HomeOrderMaster::getDescription, &HomeOrderGroupMaster::getCompleteDescription);
}

std::string HomeOrder::getCharaImagePath() const
{
    return read(&HomeOrderMaster::getCharaImagePath, &HomeOrderGroupMaster::getCompleteCharaImagePath);
}

std::string HomeOrder::getCharaMessage() const
{
    return read(&HomeOrderMaster::getCharaMessage, &HomeOrderGroupMaster::getCompleteCharaMessage);
}

JsonPtr HomeOrder::toJson() const
{
    return json::object({
        { "home_order_group_master_id", getGroupId() },
        { "home_order_master_id", getOrderId() },
        { "count", count },
        { "state", int(state) },
    });
}

bool HomeOrder::save(const std::string& groupId, const std::string& orderId) const
{
    // The entry for a group has no order master, so it is refused and false comes back. The key
    // comes from the caller's ids, while the row carries the entry's own, so the caller must pass
    // matching ones.
    return orderMaster
        && UserData::getInstance()->saveRecord(UserData::TYPE_HOME_ORDER, generateKey(groupId, orderId), toJson());
}

}
