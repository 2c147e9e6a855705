/*
 * Answers whether a good is shown and whether its purchase conditions hold, from its schedule, the
 * player's purchase count and its condition lists.
 */
#include "game/master/shops/rings/RingShopItemMaster.h"

#include "game/userdata/UserData.h"
#include "game/userdata/clock/Schedule.h"

#include <algorithm>

namespace korvan {

namespace {

template <class Condition>
bool meetAll(const std::vector<std::shared_ptr<Condition>>& conditions)
{
    // An empty list passes, so a good without conditions is open to everyone.
    return std::ranges::all_of(conditions, &Condition::isMet);
}

}

bool RingShopItemMaster::isVisible() const
{
    return Schedule::canPlay(getScheduleIds()) && meetPurchaseCountLimit()
        && meetAll(getVisibleQuestDifficultyClearList());
}

bool RingShopItemMaster::isBuyable() const
{
    return meetAll(getBuyableQuestDifficultyClearList()) && meetAll(getBuyableQuestMissionList());
}

// Means something only where there is a limit, so ask `hasPurchaseCountLimit` first. A limit of 5
// with 3 bought leaves 2.
int RingShopItemMaster::getRestPurchaseCount() const
{
    return row.purchase_count_limit() - UserData::getInstance()->getRingShopPurchaseCount(getId());
}

}
