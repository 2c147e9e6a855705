/*
 * Follows the ids in a raid battle's row to the master tables, anew on each call. The boss isn't
 * named in the row: it is found through the spot, which holds the enemy's id. The tutorial's quest
 * takes the same way, starting from the first raid's first spot.
 */
#include "game/userdata/raids/RaidDataObject.h"

#include "game/master/raids/RaidEventMaster.h"
#include "game/master/raids/RaidSpotMaster.h"
#include "game/master/raids/bosses/RaidEnemyMaster.h"

namespace korvan {

namespace {

std::shared_ptr<RaidEnemyMaster> findBossOf(const std::string& spotMasterId)
{
    const auto spot = RaidSpotMaster::get(spotMasterId);
    return spot ? RaidEnemyMaster::get(spot->getRaidEnemyId()) : nullptr;
}

}

std::string RaidDataObject::getTutorialQuestMasterId()
{
    const auto event = RaidEventMaster::get(FIRST_EVENT_MASTER_ID);
    // The list must be known to have an entry before front() is called.
    if (!event || event->getSpotMasterIdList().empty())
        return "";
    const auto boss = findBossOf(event->getSpotMasterIdList().front());
    return boss ? boss->getQuestId() : "";
}

std::shared_ptr<RaidEventMaster> RaidDataObject::getRaidEventMaster() const
{
    return RaidEventMaster::get(getRaidEventMasterId());
}

std::shared_ptr<RaidSpotMaster> RaidDataObject::getRaidSpotMaster() const
{
    return RaidSpotMaster::get(getRaidSpotMasterId());
}

std::shared_ptr<RaidEnemyMaster> RaidDataObject::getRaidEnemyMaster() const
{
    return findBossOf(getRaidSpotMasterId());
}

}
