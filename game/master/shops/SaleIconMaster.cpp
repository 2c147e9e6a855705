/*
 * Decides which sale icon to show. The two simpler overloads wrap their choice in a filter and
 * pass it to the third, which walks all rows and asks `isActive` about each candidate that could
 * still win. `isActive` in turn weighs the schedule, the store's last list and the player's
 * tickets.
 */
#include "game/master/shops/SaleIconMaster.h"

#include "game/userdata/UserData.h"
#include "game/userdata/clock/Schedule.h"
#include "game/userdata/shop/ProductListCache.h"

namespace korvan {

bool SaleIconMaster::isActive(long time, const ProductListCache* offered, UserData* player) const
{
    const std::vector<std::string> schedules = getScheduleIds();
    if (!Schedule::canPlay(schedules, time))
        return false;

    // A list from before the sale says nothing about it. One fetched during it lacks what this player can't buy.
    if (offered && !offered->containsSomeProductId(getProductIds())
        && Schedule::canPlay(schedules, offered->getTimestamp()))
        return false;

    // A ticket icon is for players with no monthly ticket at `time`; `player` is used for this
    // menu type alone.
    return getMenuType() != MENU_TYPE_TICKET || player->getAllMonthlyTicket(time).empty();
}

std::shared_ptr<SaleIconMaster> SaleIconMaster::getPriorActiveIcon(
    long time, const ProductListCache* offered, UserData* player)
{
    return getPriorActiveIcon(time, offered, player, [](const SaleIconMaster*) { return true; });
}

std::shared_ptr<SaleIconMaster> SaleIconMaster::getPriorActiveIcon(
    long time, const ProductListCache* offered, UserData* player, const std::string& menuType)
{
    return getPriorActiveIcon(
        time, offered, player, [&](const SaleIconMaster* icon) { return icon->getMenuType() == menuType; });
}

std::shared_ptr<SaleIconMaster> SaleIconMaster::getPriorActiveIcon(
    long time, const ProductListCache* offered, UserData* player, const Filter& isCandidate)
{
    std::shared_ptr<SaleIconMaster> best;
    for (const auto& icon : getAll()) {
        // Starting from 0 rules out priorities of 0 and below. With active icons of 3, 5 and 5,
        // the first 5 stays, since an equal one doesn't beat it.
        const int toBeat = best ? best->getPriority() : 0;
        if (isCandidate(icon.get()) && icon->getPriority() > toBeat && icon->isActive(time, offered, player))
            best = icon;
    }
    return best;
}

}
