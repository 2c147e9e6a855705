/*
 * Finds the player's own raid cost row and makes a record of it.
 */
#include "game/userdata/raids/RaidCost.h"

namespace korvan {

std::shared_ptr<RaidCost> UserData::getRaidCost() const
{
    return toRecord<RaidCost>(findOwnRow(TYPE_RAID_COST));
}

}
