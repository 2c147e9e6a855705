/*
 * Adds up the waiting rewards of the mission groups under way, from lists generated afresh at each
 * call, and notes whether a limited group is among them.
 */
#include "game/screens/home/missions/HomeOrderBadge.h"

#include "game/screens/home/missions/HomeOrderScrollLayer.h"
#include "game/userdata/orders/HomeOrderGroup.h"

namespace korvan {

HomeOrderBadge HomeOrderBadge::current()
{
    HomeOrderBadge badge;
    for (const auto& group : HomeOrderGroup::getMastersUnderWay()) {
        badge.count += HomeOrderScrollLayer::countAchieved(HomeOrderScrollLayer::generateItemList(group->getId()));
        badge.hasLimitedGroup |= group->getCategory() == HomeOrderGroupCategory::LIMITED;
    }
    return badge;
}

}
